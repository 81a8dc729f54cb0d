import { use } from 'react';
import { Platform, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { Colors } from '@/core/theme';

/** Android lays its navigation bar over the lower end of a modal: a sheet that stands there moves up by it. */
export function NavigationBarSpace() {
  const insets = use(SafeAreaInsetsContext);
  if (Platform.OS !== 'android' || !insets?.bottom) return null;
  return <View style={{ height: insets.bottom, backgroundColor: Colors.base.white }} />;
}
