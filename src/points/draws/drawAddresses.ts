import { getHost } from '@/core/config/environment';
import { settings } from '@/core/config/settings';
import { navigate } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';

export const RESULT_TITLE = '당첨 결과';
export const PAST_RESULTS_TITLE = '지난 당첨 내역';
export const DRAW_KEY = 'DC';

/** Null becomes "null" in the address. A token of "null" tells the pages that nobody is signed in. */
type Query = Record<string, string | number | null | undefined>;

const appendQuery = (address: string, query: Query) =>
  `${address}?${Object.entries(query)
    .map(([name, value = '']) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&')}`;

const makeAddressGetter = (path: string) => (query: Query) => appendQuery(getHost() + path, query);

export const getDrawAddress = makeAddressGetter('/ads/benefit');
export const getNoticeAddress = makeAddressGetter('/ads/benefit/notice');
export const getResultAddress = makeAddressGetter('/ads/benefit/result');
export const getPastResultsAddress = makeAddressGetter('/ads/benefit/result/beforeResult');
export const getDrawShareLink = (query: Query) => appendQuery(settings.pointLinks.draw, query);

export const openPastResults = (query: Query) =>
  navigate(WEB, { url: getPastResultsAddress(query), title: PAST_RESULTS_TITLE });
