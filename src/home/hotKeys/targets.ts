/*
 * Wraps `navigate` for a hosted page and for a search tab, adding `from: 'home'` to the parameters
 * of both.
 */
import { navigate } from '@/core/navigation/navigation';
import { SEARCH, TAB_SEARCH, WEB } from '@/core/navigation/routeNames';

export const openPage = (page: { title: string; url: string }) => navigate(WEB, { ...page, from: 'home' });

export const openSearchTab = (initIdx: number) =>
  navigate(TAB_SEARCH, { screen: SEARCH, params: { initIdx, from: 'home' } });
