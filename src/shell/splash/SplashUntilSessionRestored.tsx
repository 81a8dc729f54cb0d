import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { appColumn } from '@/ui/layout/useScreenSize';

import { SplashView } from './SplashView';

/**
 * Covers the app until the stored session is restored. If the web page has already shown a splash (`index.html`), this
 * shows the same splash. In all other cases it is blank.
 */
export function SplashUntilSessionRestored() {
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
