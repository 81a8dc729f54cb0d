import type { LogEventNames, LogEventOptions } from '@/core/analytics/eventLog';
import { settings } from '@/core/config/settings';
import type { WebRouteParams } from '@/core/navigation/routeParams';
import { decodeUriText, isServicePage, parseLinkedPageAddress } from '@/core/web/webAddress';

/** What `WebScreen` shows and reports for the address that it gets. */
type WebVisit = {
  /** The page to load. Null if there is none. */
  address: string | null;
  /** An address that the operating system opens in another app, such as the app store. */
  outsideAddress?: string;
  /** Name of the page in analytics. */
  pageName: string;
  isHeaderHidden: boolean;
  /** Analytics events to send when the page opens. */
  events: [LogEventNames, LogEventOptions][];
};

type AddressRule = {
  /** The rule applies to all addresses that contain this text. */
  marker: string;
  pageName?: string;
  hidesHeader?: boolean;
  event?: (from: string) => [LogEventNames, LogEventOptions];
  /** Adds parameters to the address. All later rules are then ignored. `token` is undefined for other websites. */
  addParams?: (address: string, token: string | undefined, params: WebRouteParams) => string;
};

const addQuery = (address: string, query: string) =>
  query ? `${address}${address.includes('?') ? '&' : '?'}${query}` : address;

const tokenQuery = (token: string | undefined) => (token === undefined ? '' : `token=${token}`);

const ADDRESS_RULES: readonly AddressRule[] = [
  {
    marker: 'customer-service',
    pageName: 'customer-service',
    event: (from) => [{ braze: 'view_customer-service' }, { braze: { from } }],
  },
  {
    marker: 'auto-cashback',
    addParams: (address, token, { utm_source = 'kavrin', utm_campaign = 'null' }) => {
      const campaign = `utm_source=${encodeURIComponent(utm_source)}&utm_campaign=${encodeURIComponent(utm_campaign)}`;
      return addQuery(address, [tokenQuery(token), campaign].filter(Boolean).join('&'));
    },
  },
  {
    marker: 'sell-my-car',
    pageName: 'sell-my-car',
    hidesHeader: true,
    event: (from) => [{ braze: 'view_sell_used_car' }, { braze: { from, action: '내 차 팔기 랜딩' } }],
    addParams: (address, token) => addQuery(address, tokenQuery(token)),
  },
  {
    marker: 'monthly-review',
    pageName: 'monthly_review',
    event: (from) => [{ braze: 'view_monthly_review' }, { braze: { from } }],
  },
  {
    marker: 'hyundai-capital',
    pageName: 'hyundai-capital',
    event: () => [{ airbridge: 'hyundai_capital_view' }, { airbridge: { action: '현대캐피탈 뷰' } }],
  },
  {
    marker: 'needToken',
    addParams: (address, token) => address.split('needToken')[0]! + tokenQuery(token),
  },
];

/** Links to these hosts don't open a web page, but the app store or a screen of the app. */
const OUTSIDE_HOSTS = [settings.linkHost, settings.storeHost];

/**
 * Replaces the token in the address by the user's own token. A link may contain the token of another member, or only
 * asterisks: the browser's address bar hides secrets, and the app reads the address from there after a reload.
 */
const insertOwnToken = (address: string, accessToken: string | null) =>
  address.replace(/([?&])([^=&#]*)=[^&#]*/g, (pair, separator: string, name: string) =>
    decodeUriText(name) === 'token' ? `${separator}token=${accessToken}` : pair,
  );

/** Adds the member's token to the address of a page, if the page belongs to the service. */
export function addTokenToAddress(address: string, accessToken: string | null): string {
  if (!accessToken || !isServicePage(address) || address.includes(`token=${accessToken}`)) return address;
  const [page = '', ...anchor] = address.split('#');
  return [addQuery(page, tokenQuery(accessToken)), ...anchor].join('#');
}

/**
 * Returns the rules for this address. The first rule with `addParams` ends the list, so only the last one can have
 * `addParams`.
 */
function findRules(address: string): readonly AddressRule[] {
  const rules = ADDRESS_RULES.filter(({ marker }) => address.includes(marker));
  const firstWithParams = rules.findIndex(({ addParams }) => addParams);
  return firstWithParams < 0 ? rules : rules.slice(0, firstWithParams + 1);
}

/** Decides what `WebScreen` does for the address in its parameters: which page it loads, and how it shows this page. */
export function planWebVisit(params: WebRouteParams, accessToken: string | null): WebVisit {
  const page = parseLinkedPageAddress(params.url);
  // Not the address of a web page. For example, a `javascript:` address from a stranger would run a script in the app.
  if (!page) return { address: null, pageName: '', isHeaderHidden: false, events: [] };

  const { address, isOwn: isServiceAddress } = page;
  const rules = findRules(address);
  const visit = {
    pageName: rules.findLast(({ pageName }) => pageName)?.pageName ?? '',
    isHeaderHidden: rules.some(({ hidesHeader }) => hidesHeader),
    events: rules.flatMap(({ event }) => (event ? [event(params.from ?? '')] : [])),
  };

  const addParams = rules.at(-1)?.addParams;
  const isOutsideAddress = !addParams && OUTSIDE_HOSTS.includes(new URL(address).host);
  if (isOutsideAddress) return { ...visit, address: null, outsideAddress: address };

  // Pages of other websites don't get the member's token.
  const token = isServiceAddress ? String(accessToken) : undefined;
  const fullAddress = addParams ? addParams(address, token, params) : address;
  return { ...visit, address: isServiceAddress ? insertOwnToken(fullAddress, accessToken) : fullAddress };
}
