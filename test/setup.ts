import dns from 'node:dns';

import { Platform } from 'react-native';
import { version } from 'react-native/package.json';

import { watchTimers } from './rest';
import type * as Rest from './rest';

// Test files run side by side, each with its own stand-in service. The ports lie below those that systems
// give to outgoing connections.
process.env.TEST_SERVICE_PORT = String(20_000 + (process.pid % 10_000));
process.env.EXPO_PUBLIC_SERVICE_DOMAIN = `kavrin.localhost:${process.env.TEST_SERVICE_PORT}`;

jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);

// What Android needs to keep words whole is invisible: tests find a text as it is written.
jest.mock('@/ui/text/useUnbrokenWords', () => ({ useUnbrokenWords: (props: object) => props }));

// React Native reports no real version in tests, and the navigators then use what it has deprecated.
const [major, minor, patch] = version.split('.').map(Number);
Object.assign(Platform.constants, { reactNativeVersion: { major, minor, patch } });

// Browsers know every name under ".localhost" as this machine; Node has to be told.
const { lookup } = dns;
dns.lookup = ((host: string, ...rest: never[]) =>
  (lookup as (...all: unknown[]) => void)(
    host.endsWith('.localhost') ? '127.0.0.1' : host,
    ...rest,
  )) as typeof dns.lookup;

watchTimers();

// A text that can't come any more fails its test at once.
jest.mock('@testing-library/react-native/build/helpers/timers', () => ({
  ...jest.requireActual<object>('@testing-library/react-native/build/helpers/timers'),
  setTimeout: jest.requireActual<typeof Rest>('./rest').limitWait,
  clearTimeout: clearInterval,
}));

// The views of a test have no native half that could take a command.
jest.mock('react-native/Libraries/ReactNative/RendererProxy', () => ({
  ...jest.requireActual<object>('react-native/Libraries/ReactNative/RendererProxy'),
  dispatchCommand: () => undefined,
}));
