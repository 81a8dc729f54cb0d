/*
 * Turns the elements in `SHOWN` into exhibits on a white background. Fixed cars feed the tags, the
 * comparison cards and two of the car lists, while the ranked list and the brand choice fetch
 * their data through query hooks. Small wrapper components hold the state that the app's widgets
 * expect from a parent, so tags can be closed, cars swapped and brands selected. The elements are
 * created when the module loads, but their components mount, and their state starts, only when the
 * gallery renders them.
 */
import { NavigationRouteContext } from '@react-navigation/native';
import { useState, type ReactNode } from 'react';
import { View } from 'react-native';

import { BrandGrid } from '@/cars/brands/BrandGrid';
import { useFetchBrand } from '@/cars/brands/brandQueries';
import { BrandTypeSections } from '@/cars/brands/BrandTypeSections';
import { CarTagList } from '@/cars/cards/CarTagList';
import { VsCarCard } from '@/cars/cards/VsCarCard';
import { VsComparisonBlock } from '@/cars/cards/VsComparisonBlock';
import { CarList } from '@/cars/list/CarList';
import type { CarListItem } from '@/cars/list/types';
import type { CarTags, VsPair } from '@/cars/types';
import { GUEST_CAR_RECENT_VIEW, V7_1 } from '@/core/api/apiPaths';
import type { MainApiEnvelope } from '@/core/api/http';
import { useQueryApi } from '@/core/api/query';
import { ALL_CAR_STATUS_LIST, DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { getSelectedItemList } from '@/core/utils';
import BrandListContainer from '@/home/brands/BrandListContainer';

import type { Exhibit } from './exhibit';

const nothing = () => undefined;

/**
 * The rate belongs to the discount of 1,200,000 in `VsCards`: 1,200,000 / 35,550,000 is 3.4%.
 * Change the three numbers together.
 */
const USUAL = {
  brand: '현대',
  model: '그랜저',
  grade: '2.5 프리미엄',
  year: 2022,
  image: `${DEFAULT_IMAGE_URL}cars/sedan/1d3a6b/side.png`,
  price: 35_550_000,
  rating: 4,
  discountRate: '3.4',
};
/**
 * Overrides all of `USUAL` except the year. Its names test wrapping and truncation, and its rate
 * fits the discount in `VsCards`: 23,500,000 / 224,370,000 is 10.5%.
 */
const LONG = {
  ...USUAL,
  brand: '랜드로버',
  model: '레인지로버 스포츠 플러그인 하이브리드',
  grade: '가솔린 3.0 터보 AWD 오토바이오그래피 다이내믹 블랙 에디션 롱 휠베이스 7인승',
  image: `${DEFAULT_IMAGE_URL}cars/suv/bc1b17/side.png`,
  price: 224_370_000,
  rating: 3.75,
  discountRate: '10.5',
};

/** One car for each sale status. The one with status 4 has long names. */
const EVERY_STATE = ALL_CAR_STATUS_LIST.map((status) => ({
  ...(status === 4 ? LONG : USUAL),
  id: status,
  status,
}));

/**
 * The same cars with the field names of list items. The spread keeps the original fields, too. The
 * status doubles as the id, so status 4 gives `id_cargrade` 1004, and a usual car gets the
 * discounted price 35,550,000 - 1,200,000 = 34,350,000.
 */
const ROWS: CarListItem[] = EVERY_STATE.map((car) => ({
  ...car,
  id_cargrade: 1000 + car.id,
  state: car.status,
  model_year: car.year,
  front_side_image_url: car.image,
  discount_rate: car.discountRate,
  discount_price: car.price - 1_200_000,
  monthly_price: 452_000,
}));

const Inset = ({ children }: { children: ReactNode }) => (
  <View style={{ padding: 20, gap: 20 }}>{children}</View>
);

/**
 * Replaces the route that components below it read from React Navigation. The nearest provider
 * wins, so they see the editor's route instead of the gallery's own screen.
 */
const InEditor = ({ children }: { children: ReactNode }) => (
  <NavigationRouteContext value={{ key: 'editor', name: COMMUNITY_WRITE }}>
    <View style={{ paddingVertical: 20 }}>{children}</View>
  </NavigationRouteContext>
);

/**
 * Holds the tags by id, as the list expects them. The tag with id 0 stands for a whole model: it
 * has a number of grades and a price range instead of one grade.
 */
function ClosableCarTags() {
  const [tags, setTags] = useState<CarTags>({
    0: { ...USUAL, id: 0, isNoGrade: true, numOfGrades: 7, minPrice: 23_920_000, maxPrice: 38_110_000 },
    ...Object.fromEntries(EVERY_STATE.map((tag) => [tag.id, tag])),
  });
  // Copies all tags except the one with this id into a new object. State must not be changed in
  // place, as React would then skip the render.
  const close = (id: number) => setTags(({ [id]: _, ...others }) => others);
  return <CarTagList carTagData={tags} handleCarTagDataClose={close} />;
}

/**
 * Starts with only the first car, so one side of the block is empty. Toggling a side puts a fixed
 * car there and keeps the other side. Closing empties both.
 */
function CarPairSelection() {
  const [pair, setPair] = useState<VsPair>({ carOne: { ...USUAL, status: 7 } });
  return (
    <VsComparisonBlock
      carComparisonData={pair}
      handleCarComparisonOneToggle={() => setPair({ ...pair, carOne: { ...USUAL, status: 3 } })}
      handleCarComparisonTwoToggle={() => setPair({ ...pair, carTwo: { ...LONG, status: 4 } })}
      handleCarComparisonClose={() => setPair({})}
    />
  );
}

/**
 * In the first row the cards can be voted on, and in the second they can be switched. Props after
 * the spread win, so the last card has status 7 although `long` says 10.
 */
function VsCards() {
  const usual = { ...USUAL, statusNum: 3, discount: 1_200_000, carPercentage: USUAL.discountRate };
  const long = { ...LONG, statusNum: 10, discount: 23_500_000, carPercentage: LONG.discountRate };
  const row = { flexDirection: 'row', justifyContent: 'space-between' } as const;
  return (
    <Inset>
      <View style={row}>
        <VsCarCard {...usual} isVotable isGradeUnderline count={1} percentage="13%" />
        <VsCarCard {...long} isVotable isGradeUnderline isVoted count={7} percentage="88%" />
      </View>
      <View style={row}>
        <VsCarCard {...usual} isSwitchIcon isCounsel hashTags={['준대형', '세단', '패밀리카']} />
        <VsCarCard {...long} statusNum={7} isSwitchIcon isCloseIcon isCounsel />
      </View>
    </Inset>
  );
}

function RankedCarList() {
  // Asks for 200 grades in one request, with ids from 1001 to 1200.
  const grades = Array.from({ length: 200 }, (_, index) => 1001 + index);
  const { data } = useQueryApi<MainApiEnvelope<CarListItem[]>>(
    `${V7_1}/${GUEST_CAR_RECENT_VIEW}?grades=${grades.join(',')}`,
  );
  // `data` is undefined until the answer arrives, so the list must also cope with having no items
  // yet.
  return <CarList list={data?.data} isRankingTag isRankingBlock />;
}

/**
 * Starts with two selected brands. Each press replaces the array with the one that
 * `getSelectedItemList` derives from the current selection and the pressed id.
 */
function BrandSelection() {
  const [selected, setSelected] = useState([36, 1]);
  return (
    <BrandGrid
      title="제조사"
      brandList={useFetchBrand()}
      selectedList={selected}
      handleButtonPress={(id) => setSelected(getSelectedItemList(selected, id))}
    />
  );
}

/**
 * The keys become the exhibits' names and so part of their addresses. The gallery shows them in
 * this order.
 */
const SHOWN: Record<string, ReactNode> = {
  'car-tags': (
    <InEditor>
      <ClosableCarTags />
    </InEditor>
  ),
  'vs-block': (
    <InEditor>
      <CarPairSelection />
    </InEditor>
  ),
  'vs-cards': <VsCards />,
  'car-list-bookmarks': (
    <Inset>
      <CarList list={ROWS} isBookmark isButtonList />
    </Inset>
  ),
  'car-list-monthly': (
    <Inset>
      <CarList list={ROWS} isRankingTag isMonthlyPrice />
    </Inset>
  ),
  'car-list-ranking': <RankedCarList />,
  'brand-sections': <BrandTypeSections onBrandButtonPress={nothing} />,
  'brand-choice': (
    <Inset>
      <BrandSelection />
    </Inset>
  ),
  'brand-list': <BrandListContainer />,
};

export const carWidgets: Exhibit[] = Object.entries(SHOWN).map(([name, shown]) => ({
  name,
  // This function is created once for each entry, not on each render. The gallery uses it as a
  // component type, and a new function would remount the widget and lose its state.
  render: () => <View style={{ backgroundColor: Colors.base.white }}>{shown}</View>,
}));
