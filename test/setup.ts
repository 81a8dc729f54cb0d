import dns from 'node:dns';

import { Image, Platform } from 'react-native';
import { version } from 'react-native/package.json';

import { watchTimers } from './idleTimeouts';
import type * as IdleTimeouts from './idleTimeouts';

// Test files run in parallel, each with a stand-in service on a port of its own. Systems use higher ports for outgoing
// connections, so these ones are free.
process.env.TEST_SERVICE_PORT = String(20_000 + (process.pid % 10_000));
process.env.EXPO_PUBLIC_SERVICE_DOMAIN = `kavrin.localhost:${process.env.TEST_SERVICE_PORT}`;

jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);

// On Android this hook adds invisible characters to texts, to keep words on one line. Without them, tests can search for a
// text as it is written.
jest.mock('@/ui/text/useUnbrokenWords', () => ({ useUnbrokenWords: (props: object) => props }));

// In tests React Native doesn't report its real version. The navigators would then call deprecated functions.
const [major, minor, patch] = version.split('.').map(Number);
Object.assign(Platform.constants, { reactNativeVersion: { major, minor, patch } });

// `Image.getSize` would end the whole test run with an error: Jest's preset calls a callback that React Native no longer
// passes. Here it never answers.
Object.assign(Image, { getSize: jest.fn() });

// All names that end in ".localhost" stand for this computer. Browsers know that, but Node doesn't.
const { lookup } = dns;
dns.lookup = ((host: string, ...rest: never[]) =>
  (lookup as (...all: unknown[]) => void)(
    host.endsWith('.localhost') ? '127.0.0.1' : host,
    ...rest,
  )) as typeof dns.lookup;

watchTimers();

// Testing Library ends its waits with this `setTimeout`. `limitWait` also ends them when nothing can change any more.
jest.mock('@testing-library/react-native/build/helpers/timers', () => ({
  ...jest.requireActual<object>('@testing-library/react-native/build/helpers/timers'),
  setTimeout: jest.requireActual<typeof IdleTimeouts>('./idleTimeouts').limitWait,
  clearTimeout: clearInterval,
}));

// Views in tests are not native, so commands such as `focus` can't reach them.
jest.mock('react-native/Libraries/ReactNative/RendererProxy', () => ({
  ...jest.requireActual<object>('react-native/Libraries/ReactNative/RendererProxy'),
  dispatchCommand: () => undefined,
}));
