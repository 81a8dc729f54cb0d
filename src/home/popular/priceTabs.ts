import { PRICE_RANGES } from '@/cars/buyTypes';

/** The step from one bucket to the next, in 만원. */
export const POPULAR_PRICE_RANCE_INTERVAL = 20;
/** Won in one 만원. */
export const POPULAR_PRICE_RANGE_UNIT = 10_000;

type PriceRangeName = keyof typeof PRICE_RANGES;

/** Analytics know a list of the home by its `listAction`. A bucket without one has no tab there. */
const TAB_DETAILS: Record<PriceRangeName, { key: string; listAction?: string }> = {
  TWENTY: { key: '#twenty', listAction: '20~30만원대 차량리스트' },
  FOURTY: { key: '#fourty', listAction: '40~50만원대 차량리스트' },
  SIXTY: { key: '#sixty', listAction: '60~70만원대 차량리스트' },
  EIGHTY: { key: '#eighty', listAction: '80~100만원대 차량리스트' },
  HUNDRED: { key: '#hundred' },
};

/** The tabs by monthly payment: `priceRange` is in won, `min` in 만원, as routes carry it. */
export const POPULAR_PRICE_RANGE = (Object.keys(PRICE_RANGES) as PriceRangeName[]).map((bucket) => {
  const priceRange = PRICE_RANGES[bucket];
  const min = priceRange / POPULAR_PRICE_RANGE_UNIT;
  return { ...TAB_DETAILS[bucket], title: `${min}만원`, priceRange, min };
});

export const POPULAR_PRICE_PREVIEW_RANGE = POPULAR_PRICE_RANGE.filter(({ listAction }) => listAction);

/** The tab that a payment in 만원 falls into. A link may name any amount, or no number at all. */
export const findPriceTab = (min?: number | string) =>
  POPULAR_PRICE_RANGE.findLast((tab) => tab.min <= Number(min)) ?? POPULAR_PRICE_RANGE[0]!;
