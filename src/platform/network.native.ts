import NetInfo from '@react-native-community/netinfo';

import type { WatchConnection } from './network';

/** Until the device knows, it counts as connected. */
export const watchConnection: WatchConnection = (tell) =>
  NetInfo.addEventListener(({ isConnected }) => tell(isConnected ?? true));
