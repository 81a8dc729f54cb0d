import type { LogEventNames, LogEventOptions } from '@/core/analytics/eventLog';
import { settings } from '@/core/config/settings';
import type { WebRouteParams } from '@/core/navigation/routeParams';
import { decodeUriText, isServicePage, readLinkedPage } from '@/core/web/webAddress';

/** How any feature opens a hosted page. */
type WebVisit = {
  /** What the screen loads; null leaves it blank. */
  address: string | null;
  /** An address of another app, which the system opens. */
  outsideAddress?: string;
  pageName: string;
  isHeaderHidden: boolean;
  events: [LogEventNames, LogEventOptions][];
};

type AddressRule = {
  /** The rule holds for addresses with this text in them. */
  marker: string;
  pageName?: string;
  hidesHeader?: boolean;
  event?: (from: string) => [LogEventNames, LogEventOptions];
  /** Completes the address; later rules are skipped. Only the service's own pages get a token. */
  complete?: (address: string, token: string | undefined, params: WebRouteParams) => string;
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
    complete: (address, token, { utm_source = 'kavrin', utm_campaign = 'null' }) => {
      const campaign = `utm_source=${encodeURIComponent(utm_source)}&utm_campaign=${encodeURIComponent(utm_campaign)}`;
      return addQuery(address, [tokenQuery(token), campaign].filter(Boolean).join('&'));
    },
  },
  {
    marker: 'sell-my-car',
    pageName: 'sell-my-car',
    hidesHeader: true,
    event: (from) => [{ braze: 'view_sell_used_car' }, { braze: { from, action: '내 차 팔기 랜딩' } }],
    complete: (address, token) => addQuery(address, tokenQuery(token)),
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
    complete: (address, token) => address.split('needToken')[0]! + tokenQuery(token),
  },
];

/** Links that are no pages: they lead to the store or to a screen of the app. */
const OUTSIDE_HOSTS = [settings.linkHost, settings.storeHost];

/**
 * A link says where, never who: a token in it may be a stranger's. It may also be the mask that the browser's address
 * bar shows in its place, and that a reload brings back.
 */
const withOwnToken = (address: string, accessToken: string | null) =>
  address.replace(/([?&])([^=&#]*)=[^&#]*/g, (pair, start: string, name: string) =>
    decodeUriText(name) === 'token' ? `${start}token=${accessToken}` : pair,
  );

/** For a page that asks for a login although it was told of one: it may read nothing but its address. */
export function withToken(address: string, accessToken: string | null): string {
  if (!accessToken || !isServicePage(address) || address.includes(`token=${accessToken}`)) return address;
  const [page = '', ...anchor] = address.split('#');
  return [addQuery(page, tokenQuery(accessToken)), ...anchor].join('#');
}

/** Reads the route's address: which page it is, what is reported of the visit, and what is loaded. */
export function readWebVisit(params: WebRouteParams, accessToken: string | null): WebVisit {
  const visit: WebVisit = { address: null, pageName: '', isHeaderHidden: false, events: [] };
  // Addresses also come from links of others: a script in one of them would run inside the app.
  const page = readLinkedPage(params.url);
  if (!page) return visit;

  const { address, isOwn } = page;
  const load = (finished: string) => ({
    ...visit,
    address: isOwn ? withOwnToken(finished, accessToken) : finished,
  });
  for (const { marker, pageName, hidesHeader, event, complete } of ADDRESS_RULES) {
    if (!address.includes(marker)) continue;
    if (pageName) visit.pageName = pageName;
    if (hidesHeader) visit.isHeaderHidden = true;
    if (event) visit.events.push(event(params.from ?? ''));
    if (complete) return load(complete(address, isOwn ? String(accessToken) : undefined, params));
  }
  if (OUTSIDE_HOSTS.includes(new URL(address).host)) return { ...visit, outsideAddress: address };
  return load(address);
}
