import NetInfo from '@react-native-community/netinfo';

import type { IsConnected, WatchConnection } from './network';

/** Until the device knows, it counts as connected. */
export const watchConnection: WatchConnection = (tell) =>
  NetInfo.addEventListener(({ isConnected }) => tell(isConnected ?? true));

/** Those who watch the connection are told, too. */
export const isConnected: IsConnected = async () => (await NetInfo.refresh()).isConnected ?? true;
