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

/** The groups of the brand grid. */
export const BRAND_TYPE = {
  DOMESTIC: { key: 'DOMESTIC', title: '국산' },
  IMPORT: { key: 'IMPORT', title: '수입' },
  PREMIUM: { key: 'PREMIUM', title: '프리미엄' },
  SPECIAL: { key: 'SPECIAL', title: '특장차' },
} as const;
