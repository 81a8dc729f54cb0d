import { AppState } from 'react-native';

import type { WatchAppReturn } from './appReturn';

export const watchAppReturn: WatchAppReturn = (tell) => {
  const listener = AppState.addEventListener('change', (state) => state === 'active' && tell());
  return () => listener.remove();
};
