/** The tabs of the search. The route parameter `initIdx` of `Search` selects one of them. */
export const BRAND_SEARCH_TAB_INDEX = 0;
export const CONDITION_SEARCH_TAB_INDEX = 1;
export const VERSUS_CAR_COMPARISON_TAB_INDEX = 2;
