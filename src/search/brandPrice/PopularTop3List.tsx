/*
 * Shows a horizontal strip of ranked car cards, taken from one of two lists in the store. `isEv`
 * chooses the list, and nothing is requested here: the strip follows what the brand search slice
 * holds. Until a list has loaded, the strip is blank, an empty list gives a notice, and any other
 * list gives cards. A tap on a card logs the event and then opens the page of that car, for
 * electric cars together with the selected region.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { subtractDiscount } from '@/cars/priceRange';
import type { RegionSelection } from '@/cars/types';
import { logAction } from '@/core/analytics/logAction';
import { convertNumToKrw } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { CAR_DETAIL } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';
import { RankedCarCard } from '@/ui/cards/RankedCarCard';
import { TitledSection } from '@/ui/layout/TitledSection';
import { EmptyListNotice } from '@/ui/lists/EmptyListNotice';

import { getModelLabel } from './modelFilters';
import type { PopularRankCar } from './types';

/**
 * Spreading an undefined `region` adds no keys, so a car from the list of a brand opens with `id`
 * and `from` alone.
 */
function openCar({ id_cargrade, brand, model }: PopularRankCar, region?: RegionSelection): void {
  logAction('brand_detail_click', '인기TOP', { brand, model, carGradeId: id_cargrade });
  navigate(CAR_DETAIL, { id: id_cargrade, from: 'brand_detail', ...region });
}

/** The three cars that are viewed most: those of the brand or, with `isEv`, of all electric cars. */
export function PopularTop3List({ isEv }: { isEv: boolean }) {
  const brandList = useAppSelector(({ brandSearch }) => brandSearch.isPopularBrandList);
  const electricList = useAppSelector(({ brandSearch }) => brandSearch.isPopularEvBrandList);
  const region = useAppSelector(({ selectionList }) => selectionList.brandSearchCityData);
  const loadedCars = isEv ? electricList.popularEvBrandListData : brandList.popularBrandListData;
  // While the prices for a new region are loading, the store still has those for the old region.
  const isOutdated = isEv && electricList.isPopularEvBrandListFetching;
  // `undefined` means "no list yet". The store starts with an empty object, which is not an array,
  // and a reset brings that object back. This must stay distinct from an empty array, because only
  // `cars?.length === 0` shows the notice that there are no cars.
  const cars = Array.isArray(loadedCars) && !isOutdated ? loadedCars : undefined;

  // In the cards, a missing `discount_jasa_rate` becomes NaN or 0, which is not above 0, so
  // `discount_rate` is shown. Missing amounts count as 0: with no `discount_cash` and a
  // `discount_installment_jasa` of 2,000,000, the price is reduced by 2,000,000. The two discounts
  // are never added up.
  return (
    <TitledSection
      isTitlePaddingOnly
      title="조회수 인기 TOP 3"
      marginTop={40}
      marginBottom={32}
      titleMarginBottom={16}
    >
      <View style={styles.list}>
        {cars?.length === 0 ? (
          <EmptyListNotice text="인기 차량이 없습니다." />
        ) : (
          <ScrollView
            horizontal
            showsHorizontalScrollIndicator={false}
            snapToInterval={184}
            decelerationRate={0}
            contentContainerStyle={styles.cards}
          >
            {cars?.map((car, index) => (
              <RankedCarCard
                key={car.id_cargrade}
                isRankingNumber
                itemIndex={index + 1}
                state={car.state}
                imageUrl={car.image_url}
                modelInfo={getModelLabel({ model: car.model, year: car.model_year })}
                gradeInfo={car.grade}
                discount={Number(car.discount_jasa_rate) > 0 ? car.discount_jasa_rate : car.discount_rate}
                // The price after the larger one of the two discounts.
                price={convertNumToKrw(
                  subtractDiscount(
                    car.price,
                    Math.max(car.discount_cash || 0, car.discount_installment_jasa || 0),
                  ),
                )}
                onPressCarViewMore={() => openCar(car, isEv ? region : undefined)}
              />
            ))}
          </ScrollView>
        )}
      </View>
    </TitledSection>
  );
}

const styles = StyleSheet.create({
  // The height is fixed, so that the content below does not move when the cards appear.
  list: { height: 128 },
  cards: { paddingLeft: 20 },
});
