import { AccessibilityInfo, Platform } from 'react-native';

/** Has a notice read out. Android and browsers do so by its role. */
export function announce(text: string): void {
  if (Platform.OS === 'ios') AccessibilityInfo.announceForAccessibility(text);
}
