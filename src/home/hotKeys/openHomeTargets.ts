import { navigate } from '@/core/navigation/navigation';
import { openTab } from '@/core/navigation/openTab';
import { SEARCH, TAB_SEARCH, WEB } from '@/core/navigation/routeNames';

/** From this day on, quick renting has a newer page, and the home screen has no banner about flooded cars. */
export const SWITCH_OVER_DATE = '2022/10/01';

export const openHostedPage = (page: { title: string; url: string }) =>
  navigate(WEB, { ...page, from: 'home' });

/** Opens the search, and selects the tab with the index `tabIndex`. */
export const openSearchTab = (tabIndex: number) =>
  openTab({ screen: TAB_SEARCH, params: { screen: SEARCH, params: { initIdx: tabIndex, from: 'home' } } });
