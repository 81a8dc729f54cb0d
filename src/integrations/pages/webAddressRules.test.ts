/*
 * Checks which address, page name and events `planWebVisit` derives from a link and a member's
 * token. A loadable address passes through parsing, the matching rules and, on the service's own
 * website, the token replacement, so an expected address shows their combined result. The address
 * cases use `load`, which drops the rest of the plan; the others compare several parts of it.
 */
import { settings } from '@/core/config/settings';
import type { WebRouteParams } from '@/core/navigation/routeParams';

import { planWebVisit } from './webAddressRules';

const www = settings.webHost.pro;
const other = 'https://other.example';

/**
 * A null token stays null, because a default value only replaces undefined. This lets a test load
 * a page as a guest.
 */
const load = (url: string, more?: WebRouteParams, token: string | null = 'abc') =>
  planWebVisit({ url, ...more }, token).address;

// The `needToken` rule keeps only the text before its marker, so `?needToken&a=1` becomes
// `?token=abc` without `a=1`. The `sell-my-car` rule appends a token before the values are
// replaced, so `?token=stranger` ends up with `token=abc` twice.
test.each([
  [`${www}/event?a=1`, `${www}/event?a=1`],
  [btoa(`${www}/event`), `${www}/event`],
  [`${www}/ads/auto-cashback`, `${www}/ads/auto-cashback?token=abc&utm_source=kavrin&utm_campaign=null`],
  [`${www}/sell-my-car`, `${www}/sell-my-car?token=abc`],
  [`${www}/customer-service?needToken&a=1`, `${www}/customer-service?token=abc`],
  [
    `${www}/ads/flood-car-request?isInApp=true&token=***`,
    `${www}/ads/flood-car-request?isInApp=true&token=abc`,
  ],
  // A token in the link is replaced by the user's own.
  [`${www}/sell-my-car?token=stranger`, `${www}/sell-my-car?token=abc&token=abc`],
  [`${www}/event?%74oken=stranger&a=1#b`, `${www}/event?token=abc&a=1#b`],
  // The same paths on another website get no token.
  [`${other}/auto-cashback`, `${other}/auto-cashback?utm_source=kavrin&utm_campaign=null`],
  [`${other}/sell-my-car`, `${other}/sell-my-car`],
  [`${other}/x?token=***`, `${other}/x?token=***`],
  [`${other}/x?play.google.com`, `${other}/x?play.google.com`],
  [`${other}/x?needToken`, `${other}/x?`],
  [`${other}.needToken@${new URL(www).host}/`, `${other}.`],
])('%s loads %s', (url, address) => expect(load(url)).toBe(address));

test('the parameters of a campaign are added to those in the address', () => {
  expect(load(`${www}/ads/auto-cashback?a=1`, { utm_source: 'push', utm_campaign: 'may' })).toBe(
    `${www}/ads/auto-cashback?a=1&token=abc&utm_source=push&utm_campaign=may`,
  );
});

test('a campaign cannot add to the address', () => {
  // Encoding turns `&` and `=` into `%26` and `%3D`, so the text stays one value and no second
  // `token` appears.
  expect(load(`${www}/ads/auto-cashback`, { utm_source: 'a&token=x' })).toContain(
    '&utm_source=a%26token%3Dx&',
  );
});

test('for a guest, the token is the text "null"', () => {
  expect(load(`${www}/sell-my-car`, {}, null)).toBe(`${www}/sell-my-car?token=null`);
});

test.each([
  ['a missing address', undefined],
  ['a number', 7 as never],
  ['an object', { href: 'a.b' } as never],
  ['an invalid Base64 text', 'event/한글'],
  ['a script', 'javascript:alert(document.cookie.length)'],
  ['a script in Base64', btoa('javascript:alert(document.cookie)')],
])('%s loads nothing', (_, url) => {
  expect(planWebVisit({ url }, 'abc')).toMatchObject({ address: null, events: [] });
});

test('one address can match several rules', () => {
  // `customer-service` has no `addParams`, so `needToken` applies as well: the first rule supplies
  // the name and the event, the second the address.
  const visit = planWebVisit({ url: `${www}/customer-service?needToken`, from: 'home' }, 'abc');
  expect(visit).toMatchObject({
    address: `${www}/customer-service?token=abc`,
    pageName: 'customer-service',
    events: [[{ braze: 'view_customer-service' }, { braze: { from: 'home' } }]],
  });
});

test.each([`${settings.scheme}://${settings.linkHost}/x`, 'https://play.google.com/store/apps?id=a.b'])(
  'the system opens %s',
  (url) => expect(planWebVisit({ url }, 'abc')).toMatchObject({ address: null, outsideAddress: url }),
);
