import { Linking, Platform } from 'react-native';

import { settings } from '@/core/config/settings';

/** Hands the address to the system. An address that no app takes opens nothing. */
export function openOutside(url: string | undefined): void {
  if (url) Linking.openURL(url).catch(() => undefined);
}

export function openKakaoChannel(): void {
  const { page, appLink } = settings.kakaoChannel;
  if (Platform.OS === 'ios') Linking.openURL(appLink).catch(() => openOutside(page));
  else openOutside(page);
}

/** Only iOS has a dial address of its own, which asks before it calls. */
export function dial(phone: string | undefined): void {
  if (phone) openOutside(`${Platform.OS === 'ios' ? 'telprompt' : 'tel'}:${phone}`);
}
