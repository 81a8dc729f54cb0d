import { navigate } from '@/core/navigation/navigation';
import { openTab } from '@/core/navigation/openTab';
import { SEARCH, TAB_SEARCH, WEB } from '@/core/navigation/routeNames';

/** From this day's local midnight on, the home has its newer partner page and no flood-car banner. */
export const SWITCH_OVER_DATE = '2022/10/01';

export const openHostedPage = (page: { title: string; url: string }) =>
  navigate(WEB, { ...page, from: 'home' });

export const openSearchTab = (initIdx: number) =>
  openTab({ screen: TAB_SEARCH, params: { screen: SEARCH, params: { initIdx, from: 'home' } } });
