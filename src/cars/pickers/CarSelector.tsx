import { use } from 'react';
import { Platform, ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import type { CarGrade } from '@/cars/types';
import { ELECTRIC_CAR } from '@/core/constants';
import { useAppSelector } from '@/core/store';
import { SelectListItem, SelectSheetHeader } from '@/ui/modals/SelectSheet';

import { SelectListItemText } from './rowParts';
import { CarBrandSelectList, CarGradeSelectList, CarModelSelectList, CarYearSelectList } from './selectLists';
import { SelectorBreadcrumb } from './SelectorBreadcrumb';
import { SelectSheetScrollArea } from './SelectSheetScrollArea';
import type { CarWalk } from './useCarWalk';

const LEVELS = ['브랜드', '모델', '연식', '등급'];
const TITLES = ['브랜드를 선택하세요', '모델을 선택하세요', '연식을 선택하세요', '등급을 선택하세요'];
const ELECTRIC_LEVELS = [ELECTRIC_CAR, ...LEVELS];
const ELECTRIC_TITLES = ['', '전기차 브랜드를 선택하세요', ...TITLES.slice(1)];

type ListProps = {
  walk: CarWalk;
  isStatusTag?: boolean;
  selectedGradeIdList?: readonly number[];
  handleGradeClick: (grade: CarGrade) => void;
  /** With it, the grades begin with a row for the model year as a whole. */
  handleNoGradeClick?: () => void;
};

type Props = ListProps & { handleClose: () => void };

/** The body of every car sheet: draws the stage at which a walk stands. */
export function CarSelector({ titlePrefix = '', ...props }: Props & { titlePrefix?: string }) {
  if (props.walk.isElectric) return <ElectricCarSelector {...props} />;
  return <Stage {...props} labels={LEVELS} titles={TITLES.map((title) => titlePrefix + title)} />;
}

/** The branch is a stage of its own, so every level comes one stage later. Its titles take no prefix. */
function ElectricCarSelector(props: Props) {
  return <Stage {...props} labels={ELECTRIC_LEVELS} titles={ELECTRIC_TITLES} />;
}

function Stage({
  labels,
  titles,
  handleClose,
  ...listProps
}: Props & { labels: string[]; titles: string[] }) {
  const { crumbs, returnTo } = listProps.walk;
  const stage = crumbs.length;
  const isLoading = useAppSelector(
    ({ car }) =>
      car.isCarBrandListFetching ||
      car.isCarModelListFetching ||
      car.isCarYearListFetching ||
      car.isCarGradeListFetching,
  );
  const insets = use(SafeAreaInsetsContext);
  const hasHomeIndicator = Platform.OS === 'ios' && !!insets?.bottom;

  return (
    <View style={styles.sheet}>
      <SelectSheetHeader
        isBackBtn
        isBackBtnActive={stage > 0}
        title={titles[stage] ?? ''}
        handleBackBtnClick={() => returnTo(stage - 1)}
        handleClose={handleClose}
      />
      <SelectorBreadcrumb stage={stage} list={labels} selectedList={crumbs} handleSelectorClick={returnTo} />
      {/* During a load the store holds the list of an earlier choice, whose rows must not be tapped. */}
      {!isLoading && (
        <SelectSheetScrollArea>
          <ScrollView key={stage} contentContainerStyle={styles.rows}>
            <StageList {...listProps} />
            {hasHomeIndicator && <View style={styles.homeIndicator} />}
          </ScrollView>
        </SelectSheetScrollArea>
      )}
    </View>
  );
}

function StageList({ walk, handleGradeClick, handleNoGradeClick, ...gradeProps }: ListProps) {
  const { carBrandList, carModelList, carYearList, carGradeList } = useAppSelector(({ car }) => car);
  switch (walk.crumbs.length - (walk.isElectric ? 1 : 0)) {
    case 0:
      return (
        <>
          <CarBrandSelectList list={carBrandList} handleListPress={walk.chooseBrand} />
          {!walk.isElectric && <PlainRow text={ELECTRIC_CAR} onPress={walk.enterElectric} />}
        </>
      );
    case 1:
      return <CarModelSelectList list={carModelList} handleListPress={walk.chooseModel} />;
    case 2:
      return <CarYearSelectList list={carYearList} handleListPress={walk.chooseYear} />;
    default:
      return (
        <>
          {handleNoGradeClick && <PlainRow text="등급선택안함" onPress={handleNoGradeClick} />}
          <CarGradeSelectList
            {...gradeProps}
            list={carGradeList}
            isElectricCar={walk.isElectric}
            handleListPress={handleGradeClick}
          />
        </>
      );
  }
}

function PlainRow({ text, onPress }: { text: string; onPress: () => void }) {
  return (
    <SelectListItem handleListClick={onPress}>
      <SelectListItemText text={text} />
    </SelectListItem>
  );
}

const styles = StyleSheet.create({
  sheet: { flex: 1 },
  rows: { paddingBottom: 104 },
  homeIndicator: { height: 30 },
});
