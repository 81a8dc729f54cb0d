import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { appColumn } from '@/ui/layout/useScreenSize';

import { SplashView } from './SplashView';

/**
 * In a browser `public/index.html` shows a splash first. This shows the same one until the stored session is restored.
 */
export function StartView() {
  const [isSplash] = useState(() => isWeb && document.getElementById('splash') !== null);
  if (!isSplash) return null;
  return (
    <View style={styles.frame}>
      <SplashView />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, ...appColumn },
});
