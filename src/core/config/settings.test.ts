import type * as Settings from './settings';
import type * as AppConfig from '../../../app.config';

afterEach(() => jest.restoreAllMocks());

test.each([
  ['example.com', 'https'],
  ['localhost.example.com', 'https'],
  ['kavrin.localhost', 'http'],
  ['kavrin.localhost:8080', 'http'],
  ['kavrin.192.168.0.5.nip.io:8080', 'http'],
])('by default the servers of %s use %s, and the phone apps open their links', (domain, scheme) => {
  jest.replaceProperty(process, 'env', { ...process.env, EXPO_PUBLIC_SERVICE_DOMAIN: domain });
  jest.isolateModules(() => {
    const { settings } = jest.requireActual<typeof Settings>('./settings');
    expect(settings.mainServer.pro).toBe(`${scheme}://api.${domain}/`);
    const { android } = jest.requireActual<typeof AppConfig>('../../../app.config').default;
    const schemes = android?.intentFilters?.flatMap(({ data }) => data ?? []);
    expect(schemes).toContainEqual({ scheme, host: `link.${domain.replace(/:\d+$/, '')}` });
  });
});
