import { use } from 'react';
import { Platform } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { VoidSpace } from '@/ui/layout/Placeholders';

/** Put this below the last row of a list in a sheet. On iPhones it keeps the row above the home indicator. */
export function HomeIndicatorSpace() {
  const insets = use(SafeAreaInsetsContext);
  return Platform.OS === 'ios' && insets?.bottom ? <VoidSpace height={30} /> : null;
}
