import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { appColumn } from '@/ui/layout/useScreenSize';

import { SplashView } from './SplashView';

/**
 * Shown until the stored session is restored. In a browser, it continues the splash of `public/index.html`, if that
 * page has one. Otherwise it is blank.
 */
export function StartView() {
  const [hasShownSplash] = useState(() => isWeb && document.getElementById('splash') !== null);
  if (!hasShownSplash) return null;
  return (
    <View style={styles.frame}>
      <SplashView />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, ...appColumn },
});
