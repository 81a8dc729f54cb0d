import NetInfo from '@react-native-community/netinfo';

import type { CheckConnection, WatchConnection } from './network';

/** The device counts as connected while its state is still unknown. */
export const watchConnection: WatchConnection = (listener) =>
  NetInfo.addEventListener(({ isConnected }) => listener(isConnected ?? true));

/** Reads the current state from the system. If it has changed, the listeners of `watchConnection` are called, too. */
export const checkConnection: CheckConnection = async () => (await NetInfo.refresh()).isConnected ?? true;
