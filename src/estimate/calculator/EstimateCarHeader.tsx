/*
 * Shows the name, the price and the largest discount of the car, and copies what the estimates
 * need into the store. The copy is made in a layout effect, because the tabs read the car from the
 * store when they request their estimates. A car without a price gets a text instead of the
 * amounts, and no notes.
 */
import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { CarPicture } from '@/cars/cards/CarPicture';
import { CarStatusTag } from '@/cars/cards/CarStatusTag';
import { CAR_STATUS_TYPE } from '@/core/config/constants';
import { addComma, joinTexts } from '@/core/format';
import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

import { handleSetCarInfoAction } from './estimateCalculatorSlice';
import { Notes } from './results/resultParts';
import type { CalculatorCarBasicInfo } from './types';

/**
 * Rounds to units of 10,000 won: 4,800,000 becomes 480. A discount below 5,000 becomes 0, and the
 * header then leaves out its line.
 */
const toManwon = (amount: number) => Math.round(amount / 10_000);

/** New cars have a price of 0 until their price is fixed. */
export const hasPrice = ({ price }: CalculatorCarBasicInfo) => price > 0;

/**
 * Light cars, cargo vans and cars with nine or more seats don't get the note on the tax. The
 * negated comparison matters for an undefined capacity: it counts as taxed, which `capacity < 9`
 * would reverse.
 */
const paysExciseTax = ({ body_style, capacity }: CalculatorCarBasicInfo) =>
  !['경차', '화물밴'].includes(body_style) && !(capacity >= 9);

/** Shows the car, and writes it into the store, where the tabs read it for their estimates. */
export function EstimateCarHeader({ car }: { car: CalculatorCarBasicInfo }) {
  const dispatch = useAppDispatch();
  const { id_cargrade: idCarGrade, brand, model, year, grade, state, price, image_url } = car;
  const isImported = car.is_imported === 'Y';
  // An imported car shows the discount that applies with the financing of its brand, as the second
  // note says. An absent discount counts as 0.
  const discount = (isImported ? car.discount_jasa : car.discount) ?? 0;

  // Some tabs request an estimate as soon as they render, for the car in the store. So the car must be there before
  // their effects run: layout effects come first.
  useLayoutEffect(() => {
    // The dependencies are single values instead of `car`, so a new object with the same content
    // causes no second dispatch.
    dispatch(handleSetCarInfoAction({ carBrand: brand, idCarGrade, price, discount, isImported }));
  }, [dispatch, brand, idCarGrade, price, discount, isImported]);

  return (
    <View style={styles.header}>
      <View style={styles.card}>
        <View style={styles.names}>
          {state !== CAR_STATUS_TYPE.sale && <CarStatusTag statusNum={state} />}
          <Typography.L14 color={Colors.base.grey600} style={styles.model}>
            {joinTexts(brand, model, year && `${year}년식`)}
          </Typography.L14>
          <Typography.H18 role="heading">{grade}</Typography.H18>
          {hasPrice(car) ? (
            <View style={styles.prices}>
              <Typography.H18
                color={Colors.primary.red_kavrin}
              >{`${addComma(toManwon(price))}만원`}</Typography.H18>
              {toManwon(discount) !== 0 && (
                <Typography.L12 color={Colors.base.grey700}>
                  {`최대 할인 -${addComma(toManwon(discount))}만원`}
                </Typography.L12>
              )}
            </View>
          ) : (
            <Typography.H18 color={Colors.base.grey600}>가격 미정</Typography.H18>
          )}
        </View>
        {!!image_url && <CarPicture uri={image_url} />}
      </View>
      {hasPrice(car) && (
        <Notes
          lines={[
            paysExciseTax(car) && '*차량가는 개별소비세 3.5%가 적용된 가격입니다.',
            isImported && joinTexts('*위 최대 할인은', brand, '금융상품 이용 시 적용되는 할인입니다.'),
          ]}
        />
      )}
    </View>
  );
}

/**
 * `card` may wrap: if the names and the picture don't fit side by side, the picture moves to a
 * line below.
 */
const styles = StyleSheet.create({
  header: { marginTop: 24, marginHorizontal: 20, gap: 14 },
  card: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  names: { flexGrow: 1, flexShrink: 1, flexBasis: 120, alignItems: 'flex-start', gap: 4 },
  model: { maxWidth: 220 },
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8, marginTop: 2 },
});
