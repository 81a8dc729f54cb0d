import { AccessibilityInfo, Keyboard, type View } from 'react-native';

/** A modal layer has opened: the keyboard would cover it, and screen readers begin to read in it. */
export function holdFocus(layer: View): void {
  Keyboard.dismiss();
  AccessibilityInfo.sendAccessibilityEvent(layer, 'focus');
}
