import { BUY_TYPES, BUY_TYPES_KOR } from '@/core/config/constants';

type Tab<Key = string> = { readonly key: Key; readonly title: string };

/** The tabs of the app's tabbed screens, in their order on screen. Titles and keys also go into analytics. */
export const SEARCH_TAB_ROUTES: readonly (Tab<number> & { readonly en: string })[] = [
  { key: 0, title: '검색', en: 'brand_search' },
  { key: 1, title: '조건별 검색', en: 'condition_search' },
  { key: 2, title: 'VS 차량 비교', en: 'vs_search' },
];
export const BRAND_SEARCH_TAB_INDEX = 0;
export const CONDITION_SEARCH_TAB_INDEX = 1;
export const VERSUS_CAR_COMPARISON_TAB_INDEX = 2;

export const CONDITION_SEARCH_ROUTES: readonly Tab[] = [
  { key: '#nonElectric', title: '일반차' },
  { key: '#electric', title: '전기차' },
];

type BuyType = (typeof BUY_TYPES)[keyof typeof BUY_TYPES];
const toBuyTypeTab = (key: BuyType): Tab<BuyType> => ({ key, title: BUY_TYPES_KOR[key] });

export const ESTIMATE_CACULATOR_ROUTES: readonly Tab<BuyType>[] = [
  BUY_TYPES.ADINSTALLMENT,
  BUY_TYPES.INSTALLMENT,
  BUY_TYPES.RENT,
  BUY_TYPES.LEASE,
  BUY_TYPES.CASH,
].map(toBuyTypeTab);

export const ESTIMATE_CACULATOR_ELECTRIC_ROUTES: readonly Tab<BuyType>[] = [
  BUY_TYPES.ADINSTALLMENT,
  BUY_TYPES.INSTALLMENT,
  BUY_TYPES.CASH,
].map(toBuyTypeTab);

export const INSTALLMENT_ROUTES: readonly Tab[] = [
  { key: 'max_discount', title: '최대 할인' },
  { key: 'min_interest', title: '최저 금리' },
];

/** Tab n stands for a monthly payment of (n + 1) × 200,000 won. */
export const POPULAR_PRICE_RANGE: readonly Tab[] = [
  { key: '#twenty', title: '20만원' },
  { key: '#fourty', title: '40만원' },
  { key: '#sixty', title: '60만원' },
  { key: '#eighty', title: '80만원' },
  { key: '#hundred', title: '100만원' },
];
export const POPULAR_PRICE_PREVIEW_RANGE = POPULAR_PRICE_RANGE.slice(0, 4);

export const BODY_TYPE_PRE_VIEW_ROUTES: readonly Tab[] = [
  { key: 'sedan', title: '세단' },
  { key: 'suv', title: 'SUV' },
  { key: 'hatchback', title: '해치백' },
  { key: 'convertible', title: '컨버터블' },
];

export const BODY_TYPE_VIEW_MORE_ROUTES: readonly Tab[] = [
  { key: 'sedan', title: '세단' },
  { key: 'suv', title: 'SUV' },
  { key: 'miniVan', title: '미니밴' },
  { key: 'coupe', title: '쿠페' },
  { key: 'convertible', title: '컨버터블' },
  { key: 'wagon', title: '왜건' },
  { key: 'hatchback', title: '해치백' },
];

export const HOT_ARTICLES_ROUTES: readonly Tab[] = [
  { key: '#freeTopic', title: '자유주제' },
  { key: '#buyingConsideration', title: '구매고민' },
  { key: '#vehicleReview', title: '차량리뷰' },
  { key: '#carIssue', title: '고질병' },
];
