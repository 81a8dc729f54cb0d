import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';

/**
 * Wraps each screen of a stack, and hides the screens that are covered. A screen below a transparent one stays visible,
 * but the user must not reach it. The original component only hides such a screen from screen readers. This one also
 * keeps the Tab key from moving the focus into it (`inert`).
 */
export function CardA11yWrapper({ focused, isNextScreenTransparent, children }) {
  const isBelowTransparent = !focused && isNextScreenTransparent;
  useLayoutEffect(() => (isBelowTransparent ? restoreFocusLater() : undefined), [isBelowTransparent]);
  return (
    <View
      aria-hidden={!focused}
      inert={!focused}
      pointerEvents="box-none"
      style={[StyleSheet.absoluteFill, { visibility: focused || isBelowTransparent ? 'visible' : 'hidden' }]}
    >
      {children}
    </View>
  );
}

/**
 * Remembers which element has opened the transparent screen. Returns a function for when that screen has closed: it gives
 * the focus back to the element, unless something else has the focus by then.
 */
function restoreFocusLater() {
  const opener = document.activeElement;
  return () => {
    const hasNoFocus = document.activeElement === document.body;
    if (hasNoFocus) opener?.focus({ preventScroll: true });
  };
}
