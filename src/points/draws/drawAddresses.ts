import { getHost } from '@/core/config/environment';
import { settings } from '@/core/config/settings';
import { navigate } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';

export const RESULT_TITLE = '당첨 결과';
export const PAST_RESULTS_TITLE = '지난 당첨 내역';
export const DRAW_KEY = 'DC';

/** The token of a guest is null. The address then contains the text "null", which the pages understand. */
type Query = Record<string, string | number | null | undefined>;

const appendQuery = (address: string, query: Query) =>
  `${address}?${Object.entries(query)
    .map(([name, value = '']) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&')}`;

/** Makes a function that returns the address of a draw's page with the given query. */
const createAddressGetter = (path: string) => (query: Query) => appendQuery(getHost() + path, query);

export const getDrawAddress = createAddressGetter('/ads/benefit');
export const getNoticeAddress = createAddressGetter('/ads/benefit/notice');
export const getResultAddress = createAddressGetter('/ads/benefit/result');
export const getPastResultsAddress = createAddressGetter('/ads/benefit/result/beforeResult');
export const getDrawShareLink = (query: Query) => appendQuery(settings.pointLinks.draw, query);

export const openPastResults = (query: Query) =>
  navigate(WEB, { url: getPastResultsAddress(query), title: PAST_RESULTS_TITLE });
