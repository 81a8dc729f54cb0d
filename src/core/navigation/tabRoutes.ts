import { BUY_TYPES, BUY_TYPES_KOR } from '@/core/config/constants';

/** The tabs of the app's tabbed screens, in their order on screen. Titles and keys also go into analytics. */
type Tab<Key = string> = { readonly key: Key; readonly title: string };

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

/** The groups of the brand grid. */
export const BRAND_TYPE = {
  DOMESTIC: { key: 'DOMESTIC', title: '국산' },
  IMPORT: { key: 'IMPORT', title: '수입' },
  PREMIUM: { key: 'PREMIUM', title: '프리미엄' },
  SPECIAL: { key: 'SPECIAL', title: '특장차' },
} as const;
