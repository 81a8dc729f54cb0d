import { use } from 'react';
import { Platform } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { VoidSpace } from '@/ui/layout/Placeholders';

/** Ends a sheet's list above the home indicator, on the phones that have one. */
export function HomeIndicatorSpace() {
  const insets = use(SafeAreaInsetsContext);
  return Platform.OS === 'ios' && insets?.bottom ? <VoidSpace height={30} /> : null;
}
