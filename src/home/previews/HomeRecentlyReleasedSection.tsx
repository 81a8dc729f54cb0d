/*
 * Lists newly released car models, each with a picture, the week of its release, its name and its
 * price range. The section shows placeholders while loading, a failure section for null, and
 * nothing at all for an empty list. Each row opens the price screen of the car's brand with this
 * model year in focus, and logs its position in the list.
 */
import { StyleSheet, View } from 'react-native';

import { formatModelWithYear } from '@/cars/modelYear';
import { formatPriceRange } from '@/cars/priceRange';
import { logAction } from '@/core/analytics/logAction';
import { getCurrentMonth, getWeekOfMonth } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { BRAND_PRICE_MAIN } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Skeleton, SkeletonImage } from '@/ui/layout/Placeholders';
import { TitledSection } from '@/ui/layout/TitledSection';
import { PlaceholderImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { useFetchRecentlyReleaseDataList } from '../homePreviewHooks';
import { SectionFailure } from '../SectionFailure';
import type { ReleasedCarItem } from '../types';

const SECTION_PROPS = { title: '최근 출시 차량', marginTop: 30, marginBottom: 50 };
/**
 * The loaded picture takes its style and its thumbnail size from here, and the placeholder takes
 * its height. A change therefore affects all three.
 */
const PICTURE = { width: 160, height: 100 };

/** The section of the home screen with car models that have just been released. */
export function HomeRecentlyReleasedSection() {
  const cars = useFetchRecentlyReleaseDataList();
  // Undefined and null have to be told apart before `length` is read, because neither has that
  // property.
  if (cars === undefined) return <HomeRecentlyReleasedSkeleton />;
  if (cars === null) return <SectionFailure {...SECTION_PROPS} />;
  if (cars.length === 0) return null;
  return (
    <TitledSection {...SECTION_PROPS} isYellowStarIcon>
      <View style={styles.rows}>
        {cars.map((car, index) => (
          <ReleasedCarRow key={car.id_carmodel_year} car={car} position={index + 1} />
        ))}
      </View>
    </TitledSection>
  );
}

/**
 * `position` starts at 1, so the second car is logged as `2번 차량`.
 */
function ReleasedCarRow({ car, position }: { car: ReleasedCarItem; position: number }) {
  function openReleasedCar(): void {
    // The target screen shows a whole brand, so it gets the brand's id and name, and
    // `focusModelYearId` tells which of its models was tapped.
    navigate(BRAND_PRICE_MAIN, {
      idCarBrand: car.id_carbrand,
      headerName: car.brand,
      focusModelYearId: car.id_carmodel_year,
      isEv: false,
      from: 'home',
    });
    logAction('home_release_car_click', `${position}번 차량`);
  }

  // The label gives the month and the week in it, such as `3월 3주차`. The `!!` turns a missing or
  // empty `created` into false, which React doesn't render.
  return (
    <EventButton style={styles.row} onPress={openReleasedCar}>
      <PlaceholderImage
        source={{ uri: car.image_url }}
        thumbnail={PICTURE}
        resizeMode="cover"
        style={styles.picture}
      />
      <View style={styles.texts}>
        <Typography.L11 color={Colors.base.grey700} style={styles.week}>
          {!!car.created && `${getCurrentMonth(car.created)}월 ${getWeekOfMonth(car.created)}주차`}
        </Typography.L11>
        <Typography.L14 isBold>
          {car.brand} {formatModelWithYear(car.model, car.year)}
        </Typography.L14>
        <ReleasedCarPrice car={car} />
      </View>
    </EventButton>
  );
}

/**
 * Prices of 31,000,000 and 45,000,000 won give the range `3,100~4,500`, in units of 10,000 won,
 * and the smaller nested text adds the unit.
 */
function ReleasedCarPrice({ car: { min_price, max_price } }: { car: ReleasedCarItem }) {
  const range = formatPriceRange(min_price, max_price);
  // The range is empty when a price is unknown, for example a minimum of 0 or a maximum of null.
  // The row then says that the price is undecided.
  if (!range) return <Typography.L14 color={Colors.base.grey400}>미정</Typography.L14>;
  return (
    <Typography.L14 color={Colors.primary.red_kavrin}>
      {range}
      <Typography.L11 color={Colors.primary.red_kavrin}> 만원</Typography.L11>
    </Typography.L14>
  );
}

/**
 * Six rows of 100 with five gaps of 18 reserve a height of 690. The bars beside each picture need
 * only 20 + 14 + 14 plus two gaps of 6, which is 60, so the picture sets the row height.
 */
function HomeRecentlyReleasedSkeleton() {
  return (
    <TitledSection {...SECTION_PROPS}>
      <View aria-busy style={styles.rows}>
        {Array.from({ length: 6 }, (_, row) => (
          <View key={row} style={styles.row}>
            <SkeletonImage width={150} height={PICTURE.height} />
            <View style={styles.texts}>
              <Skeleton width={50} height={20} />
              <Skeleton width={100} height={14} />
              <Skeleton width={100} height={14} />
            </View>
          </View>
        ))}
      </View>
    </TitledSection>
  );
}

/**
 * `flex-start` keeps the grey week label as wide as its text instead of stretching it over the
 * column. `overflow: 'hidden'` clips its background to the rounded corners.
 */
const styles = StyleSheet.create({
  rows: { gap: 18 },
  row: { flexDirection: 'row', gap: 14 },
  picture: { ...PICTURE, borderRadius: 4 },
  texts: { flex: 1, alignItems: 'flex-start', justifyContent: 'center', gap: 6 },
  week: {
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 2,
    overflow: 'hidden',
    backgroundColor: Colors.base.grey150,
  },
});
