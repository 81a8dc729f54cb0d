import type { LogEventNames, LogEventOptions } from '@/core/analytics/eventLog';
import { settings } from '@/core/config/settings';
import type { WebRouteParams } from '@/core/navigation/routeParams';
import { decodeUriText, isServicePage, parseLinkedPageAddress } from '@/core/web/webAddress';

/** What `WebScreen` does for an address. */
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
  /** Adds parameters to the address. No further rule applies then. `token` is undefined for other websites. */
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
 * Replaces each token in the address with the user's own token. A link may contain the token of another member, and
 * after a reload in a browser there are only asterisks, because the address bar hides secrets.
 */
const insertOwnToken = (address: string, accessToken: string | null) =>
  address.replace(/([?&])([^=&#]*)=[^&#]*/g, (pair, separator: string, name: string) =>
    decodeUriText(name) === 'token' ? `${separator}token=${accessToken}` : pair,
  );

/** Adds the token if the address belongs to a page of the service and doesn't have the token yet. */
export function addTokenToAddress(address: string, accessToken: string | null): string {
  if (!accessToken || !isServicePage(address) || address.includes(`token=${accessToken}`)) return address;
  const [page = '', ...anchor] = address.split('#');
  return [addQuery(page, tokenQuery(accessToken)), ...anchor].join('#');
}

/** Decides what `WebScreen` does for the address in its parameters. */
export function planWebVisit(params: WebRouteParams, accessToken: string | null): WebVisit {
  const visit: WebVisit = { address: null, pageName: '', isHeaderHidden: false, events: [] };
  const page = parseLinkedPageAddress(params.url);
  // Not the address of a web page. For example, a `javascript:` address from a stranger would run a script in the app.
  if (!page) return visit;

  const { address, isOwn: isServiceAddress } = page;
  const token = isServiceAddress ? String(accessToken) : undefined;
  const createPageVisit = (finalAddress: string): WebVisit => ({
    ...visit,
    address: isServiceAddress ? insertOwnToken(finalAddress, accessToken) : finalAddress,
  });

  // Several rules can apply to the address. The first rule with `addParams` ends the loop.
  for (const { marker, pageName, hidesHeader, event, addParams } of ADDRESS_RULES) {
    if (!address.includes(marker)) continue;
    if (pageName) visit.pageName = pageName;
    if (hidesHeader) visit.isHeaderHidden = true;
    if (event) visit.events.push(event(params.from ?? ''));
    if (addParams) return createPageVisit(addParams(address, token, params));
  }

  if (OUTSIDE_HOSTS.includes(new URL(address).host)) return { ...visit, outsideAddress: address };
  return createPageVisit(address);
}
