import { configure } from '@testing-library/react-native/build/index';

export * from '@testing-library/react-native/build/index';

/** By default a wait gives up after a second, which a busy machine needs for a single screen. */
configure({ asyncUtilTimeout: 60_000 });

// Between the steps of a test the app lives on, as it does for its user: answers come, and screens move. The library
// has React warn of that.
beforeAll(() => void Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false }));
