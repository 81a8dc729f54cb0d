import NetInfo from '@react-native-community/netinfo';

import type { IsConnected, WatchConnection } from './network';

/** The device counts as connected while its state is still unknown. */
export const watchConnection: WatchConnection = (listener) =>
  NetInfo.addEventListener(({ isConnected }) => listener(isConnected ?? true));

/**
 * `refresh` asks the system for the current state. If that has changed, the listeners of `watchConnection` are called,
 * too.
 */
export const isConnected: IsConnected = async () => (await NetInfo.refresh()).isConnected ?? true;
