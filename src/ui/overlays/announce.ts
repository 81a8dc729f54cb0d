import { AccessibilityInfo, Platform } from 'react-native';

/**
 * Lets the screen reader of iOS read a new message aloud. The message also needs an element with `aria-live`: Android
 * and browsers read that aloud by themselves.
 */
export function announce(text: string): void {
  if (Platform.OS === 'ios') AccessibilityInfo.announceForAccessibility(text);
}
