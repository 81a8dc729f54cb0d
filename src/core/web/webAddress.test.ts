import { settings } from '@/core/config/settings';

import { isServicePage, parseWebAddress, parseLinkedPageAddress } from './webAddress';

const www = settings.webHost.pro;
const port = new URL(www).port;

test.each([
  [`${www}/event?a=1`, true],
  [`http://${settings.serviceHost}/reward`, true],
  [`${settings.mobileWeb.pro}/community/12/345`, true],
  [`http://www.kavrin.localhost:${port}1/event`, false],
  // Other hosts of the same domain contain pictures that members have uploaded.
  [`http://image.kavrin.localhost:${port}/uploads/x.png/고객센터`, false],
  [`http://kavrin.localhost:${port}`, false],
  [`http://www.kavrin.localhost:${port}@other.example/`, false],
  [`http://other.example/?next=${www}`, false],
  [`javascript://www.kavrin.localhost:${port}/%0aalert(1)`, false],
  ['', false],
])('is %s a page of the service: %s', (address, isOwn) => {
  expect(isServicePage(address)).toBe(isOwn);
});

test.each([
  'javascript:alert(1.5)',
  'java\tscript:alert(1.5)',
  'data:text/html,a.b',
  'www.other.example',
  '/a.b',
])('%s is no address of a web page', (address) => expect(parseWebAddress(address)).toBeNull());

test('a page with a user name in its address is not a page of the service', () => {
  const own = `${www}/x`;
  expect(parseLinkedPageAddress(own)).toEqual({ address: own, isOwn: true });
  const mixed = own.replace('://', '://other.example:80needToken@');
  expect(parseLinkedPageAddress(mixed)).toEqual({ address: mixed, isOwn: false });
});

describe('if the service uses https', () => {
  afterEach(() => jest.restoreAllMocks());

  test.each([new URL(www).host, settings.serviceHost, new URL(settings.mobileWeb.pro).host])(
    '%s has to use it for its pages as well',
    (host) => {
      jest.replaceProperty(settings, 'scheme', 'https');
      expect([isServicePage(`https://${host}/a`), isServicePage(`http://${host}/a`)]).toEqual([true, false]);
    },
  );

  test('a host with its own setting has to use it as well', () => {
    jest.replaceProperty(settings.webHost, 'pro', 'https://www.own.example');
    expect(isServicePage('https://www.own.example/a')).toBe(true);
    expect(isServicePage('http://www.own.example/a')).toBe(false);
  });
});
