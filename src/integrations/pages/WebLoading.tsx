/*
 * Fills its space with a centred animation, whose clip and background both follow the theme in
 * `LayoutContext`.
 */
import { use } from 'react';
import { StyleSheet, View } from 'react-native';

import darkDots from '@/Assets/Clips/web_loading_dark.json';
import lightDots from '@/Assets/Clips/web_loading_light.json';
import { colorTheme } from '@/core/theme';
import { AnimationClip } from '@/platform/animationClip';
import { LayoutContext } from '@/ui/layout/LayoutContext';

/** Covers a hosted page while it loads. */
export function WebLoading() {
  const isDark = use(LayoutContext).theme === 'dark';
  // The `key` changes with the theme, so React mounts a new animation instead of handing another
  // clip to the one that is already playing.
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel="불러오는 중"
      style={[styles.box, isDark && styles.dark]}
    >
      <AnimationClip key={String(isDark)} clip={isDark ? darkDots : lightDots} width={42} autoPlay loop />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colorTheme.base.white },
  dark: { backgroundColor: '#1d1d1d' },
});
