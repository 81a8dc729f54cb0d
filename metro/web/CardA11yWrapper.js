import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';

/**
 * Around each screen of a stack. What lies beneath a see-through screen stays in sight. The original hides it from
 * screen readers, but not from the Tab key.
 */
export function CardA11yWrapper({ focused, isNextScreenTransparent, children }) {
  const isInSight = !focused && isNextScreenTransparent;
  useLayoutEffect(() => (isInSight ? keepFocus() : undefined), [isInSight]);
  return (
    <View
      aria-hidden={!focused}
      inert={!focused}
      pointerEvents="box-none"
      style={[StyleSheet.absoluteFill, { visibility: focused || isInSight ? 'visible' : 'hidden' }]}
    >
      {children}
    </View>
  );
}

/** As a dialog does, the see-through screen gives the focus back to what has opened it. */
function keepFocus() {
  const opener = document.activeElement;
  return () => document.activeElement === document.body && opener?.focus({ preventScroll: true });
}
