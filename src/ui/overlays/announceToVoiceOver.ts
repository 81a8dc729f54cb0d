import { AccessibilityInfo, Platform } from 'react-native';

/**
 * Lets the screen reader of iOS read a new message aloud. Show the message in an element with `aria-live` as well: on
 * Android and in browsers, screen readers read such an element aloud by themselves.
 */
export function announceToVoiceOver(text: string): void {
  if (Platform.OS === 'ios') AccessibilityInfo.announceForAccessibility(text);
}
