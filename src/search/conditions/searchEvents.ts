import { SEARCH_CAR_TYPE_NAME } from './choices';

/** The names of the analytics events, for each of the two filters. */
export const SEARCH_EVENTS = {
  [SEARCH_CAR_TYPE_NAME.nonElectricCar]: {
    click: 'condition_search_non_elec_click',
    filterClick: 'condition_search_non_elec_filter_click',
    detailClick: 'search_condition_search_non_elec_click',
  },
  [SEARCH_CAR_TYPE_NAME.electricCar]: {
    click: 'condition_search_elec_click',
    filterClick: 'condition_search_elec_filter_click',
    detailClick: 'condition_search_elec_click',
  },
};

export type SearchType = keyof typeof SEARCH_EVENTS;

/** What analytics get about a condition: its title, and for some conditions also the chosen items. */
export type ConditionEventData = { action: string; label?: string };

export const RESULT_CLICK_EVENT = 'condition_search_result_click';
