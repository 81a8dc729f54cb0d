import { PRICE_RANGES } from '@/cars/buyTypes';

/** The difference between the monthly payments of two neighbouring tabs, in units of 10,000 won. */
export const POPULAR_PRICE_RANCE_INTERVAL = 20;
/** Koreans give prices in units of 10,000 won ("만원"). */
export const POPULAR_PRICE_RANGE_UNIT = 10_000;

type PriceRangeName = keyof typeof PRICE_RANGES;

/** `listAction` is a text for the analytics events of the home screen. Tabs without it are not on the home screen. */
const TAB_DETAILS: Record<PriceRangeName, { key: string; listAction?: string }> = {
  TWENTY: { key: '#twenty', listAction: '20~30만원대 차량리스트' },
  FOURTY: { key: '#fourty', listAction: '40~50만원대 차량리스트' },
  SIXTY: { key: '#sixty', listAction: '60~70만원대 차량리스트' },
  EIGHTY: { key: '#eighty', listAction: '80~100만원대 차량리스트' },
  HUNDRED: { key: '#hundred' },
};

/**
 * The tabs by monthly payment. `priceRange` is the payment in won. `min` is the same payment in units of 10,000 won,
 * which route parameters contain.
 */
export const POPULAR_PRICE_RANGE = (Object.keys(PRICE_RANGES) as PriceRangeName[]).map((name) => {
  const priceRange = PRICE_RANGES[name];
  const min = priceRange / POPULAR_PRICE_RANGE_UNIT;
  return { ...TAB_DETAILS[name], title: `${min}만원`, priceRange, min };
});

export const POPULAR_PRICE_PREVIEW_RANGE = POPULAR_PRICE_RANGE.filter(({ listAction }) => listAction);

/**
 * Returns the tab for a monthly payment, which is in units of 10,000 won. If the payment is missing or invalid, for
 * example in a link, returns the first tab.
 */
export const findPriceTabOrFirst = (min?: number | string) =>
  // A payment between two tabs belongs to the lower tab.
  POPULAR_PRICE_RANGE.findLast((tab) => tab.min <= Number(min)) ?? POPULAR_PRICE_RANGE[0]!;
