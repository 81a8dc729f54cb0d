import { Linking, Platform } from 'react-native';

import { settings } from '@/core/config/settings';

/** Opens the address in the app that the operating system has for it. If there is no such app, nothing happens. */
export function openExternalLink(url: string | undefined): void {
  if (url) Linking.openURL(url).catch(() => undefined);
}

export function openKakaoChannel(): void {
  const { page, appLink } = settings.kakaoChannel;
  if (Platform.OS === 'ios') Linking.openURL(appLink).catch(() => openExternalLink(page));
  else openExternalLink(page);
}

/** Starts a phone call. On iOS, `telprompt` asks the user for confirmation first. */
export function dial(phone: string | undefined): void {
  if (phone) openExternalLink(`${Platform.OS === 'ios' ? 'telprompt' : 'tel'}:${phone}`);
}
