/*
 * Lists the most viewed cars by body style or by range of monthly payment, each as a short preview
 * of several groups and as a longer list of one group. Preview and list share the same two helpers
 * and differ in the length they pass. The price preview assumes the buy type `rent` and leaves out
 * the last range, while the price list takes the buy type from the query and accepts the last
 * range, too.
 */
import type { CarListItem } from '@/cars/list/types';
import type {
  fetchBodyTypesPreview,
  fetchBodyTypesViewMoreListData,
  fetchPopularRankPreview,
  fetchPriceRangeListData,
} from '@/home/recommendApi';

import type { Car } from '../cars/catalogue';
import { toCarListItem } from '../cars/listItem';
import { monthlyPriceOf, type BuyType } from '../cars/money';
import { getMostViewedCars } from '../cars/rankings';
import { PAY_TYPES } from '../consultations/payTypes';
import finance from '../data/finance.json';
import { answerWithData, createRoute, refuse, type Feature, type ServiceRequest } from '../http';

const PREVIEW_LENGTH = 3;
const LIST_LENGTH = 30;

/**
 * The preview answers with its groups in this order.
 */
const PREVIEWED_BODY_STYLES = ['세단', 'SUV', '해치백', '컨버터블'];
/** The lower ends of the price ranges, as monthly payments in won. Each range ends where the next one begins. */
const PRICE_BUCKETS = finance.rules.monthlyBuckets;

/**
 * A missing `body_style` arrives here as null and is compared like any other value.
 */
const getPopularByBodyStyle = (request: ServiceRequest, style: string | null, length: number) =>
  getMostViewedCars(({ design }) => design.bodyStyle === style, length).map((car) =>
    toCarListItem(request, car),
  );

/** The most viewed cars whose monthly payment is in the price range that begins at `bucket`. */
function getPopularByMonthlyPrice(request: ServiceRequest, bucket: number, buyType: BuyType, length: number) {
  // Takes the first larger lower end, so the buckets must be in ascending order. If they were
  // 300,000, 500,000 and 700,000, the range from 300,000 would end at 500,000 and the one from
  // 700,000 would have no end.
  const nextBucket = PRICE_BUCKETS.find((other) => other > bucket) ?? Infinity;
  const fits = (car: Car) => {
    // A car without a monthly price counts as 0 here, so it can only fit a range that begins at 0
    // or below.
    const price = monthlyPriceOf(car, buyType) ?? 0;
    // The lower end belongs to the range and the upper end doesn't, so a car priced exactly at a
    // border is in one range only.
    return price >= bucket && price < nextBucket;
  };
  // `monthly_price` must come after the spread, so that the price for the requested buy type wins
  // over one from the list item.
  return getMostViewedCars(fits, length).map((car): CarListItem => ({
    ...toCarListItem(request, car),
    monthly_price: monthlyPriceOf(car, buyType),
  }));
}

export const popularCars: Feature = [
  createRoute('main', 'GET', 'v7/car/popular-rank/body-style/preview', (request) =>
    answerWithData<typeof fetchBodyTypesPreview>(
      PREVIEWED_BODY_STYLES.map((style) => ({
        body_style: style,
        popular_car_list: getPopularByBodyStyle(request, style, PREVIEW_LENGTH),
      })),
    ),
  ),
  createRoute('main', 'GET', 'v7/car/popular-rank/body-style', (request) =>
    answerWithData<typeof fetchBodyTypesViewMoreListData>(
      getPopularByBodyStyle(request, request.query.get('body_style'), LIST_LENGTH),
    ),
  ),
  createRoute('main', 'GET', 'v7/car/popular-rank/price/preview', (request) =>
    answerWithData<typeof fetchPopularRankPreview>(
      PRICE_BUCKETS.slice(0, -1).map((bucket) => ({
        price_range: bucket,
        popular_car_list: getPopularByMonthlyPrice(request, bucket, 'rent', PREVIEW_LENGTH),
      })),
    ),
  ),
  createRoute('main', 'GET', 'v7/car/popular-rank/price', (request) => {
    const bucket = Number(request.query.get('price'));
    // Stays undefined for a number without an entry in `PAY_TYPES` and for an entry without
    // `financing`. Both are refused below.
    const buyType = PAY_TYPES[Number(request.query.get('buy_type'))]?.financing;
    // The price must be exactly the lower end of a range: with ranges from 300,000 and 500,000, a
    // request for 400,000 is refused and not rounded down.
    if (!PRICE_BUCKETS.includes(bucket) || !buyType)
      return refuse(400, '가격대와 구매 방법을 확인해 주세요.');
    return answerWithData<typeof fetchPriceRangeListData>(
      getPopularByMonthlyPrice(request, bucket, buyType, LIST_LENGTH),
    );
  }),
];
