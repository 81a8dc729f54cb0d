import { use } from 'react';
import { Platform, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { Colors } from '@/core/theme';

/** Put this at the lower end of a sheet. It keeps the content above Android's navigation bar. */
export function NavigationBarSpace() {
  const insets = use(SafeAreaInsetsContext);
  if (Platform.OS !== 'android' || !insets?.bottom) return null;
  return <View style={{ height: insets.bottom, backgroundColor: Colors.base.white }} />;
}
