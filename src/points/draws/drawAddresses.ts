import { getHost } from '@/core/config/environment';
import { settings } from '@/core/config/settings';
import { navigate } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';

export const RESULT_TITLE = '당첨 결과';
export const PAST_RESULTS_TITLE = '지난 당첨 내역';
export const DRAW_KEY = 'DC';

/** A token of null is written out: that is how the pages learn that nobody is signed in. */
type Query = Record<string, string | number | null | undefined>;

const withValues = (address: string, query: Query) =>
  `${address}?${Object.entries(query)
    .map(([name, value = '']) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&')}`;

const page = (path: string) => (query: Query) => withValues(getHost() + path, query);

export const drawAddress = page('/ads/benefit');
export const noticeAddress = page('/ads/benefit/notice');
export const resultAddress = page('/ads/benefit/result');
export const pastResultsAddress = page('/ads/benefit/result/beforeResult');
export const drawShareLink = (query: Query) => withValues(settings.pointLinks.draw, query);

export const openPastResults = (query: Query) =>
  navigate(WEB, { url: pastResultsAddress(query), title: PAST_RESULTS_TITLE });
