import { AccessibilityInfo, Platform } from 'react-native';

/**
 * Makes the screen reader of iOS read a new message aloud. Other screen readers do this by themselves if the message is
 * in an element with `aria-live`.
 */
export function announceToVoiceOver(text: string): void {
  if (Platform.OS === 'ios') AccessibilityInfo.announceForAccessibility(text);
}
