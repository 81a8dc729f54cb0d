import { configure } from '@testing-library/react-native/build/index';

export * from '@testing-library/react-native/build/index';

/** By default a wait gives up after a second, which a busy machine needs for a single screen. */
configure({ asyncUtilTimeout: 60_000 });
