/*
 * Draws a social login button: a logo beside a bold label, on the platform's background colour.
 * Everything that differs between platforms comes in through the props, so no login logic lives
 * here. The caller decides what a press does and which analytics events go with it.
 */
import { StyleSheet } from 'react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { EventButton } from '@/ui/buttons/EventButton';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

export type SocialLoginProps = {
  /** "login" signs in with the social account. "link" links the social account with the existing member `idUser`. */
  mode?: 'login' | 'link';
  /**
   * Becomes part of the SSO state, and chooses the click event. `KakaoLoginButton` falls back to
   * 'myPage'.
   */
  from?: string;
  idUser?: number | string;
};

type Props = {
  label: string;
  /**
   * `logo` is appended to `DEFAULT_IMAGE_URL` as it stands, for example
   * 'login/kakao_talk_logo.png'.
   */
  appearance: { background: string; color: string; logo: string; logoHeight: number };
  events: EventDescriptor[];
  onPress: () => void;
};

/** A button in the colours and with the logo of a social platform. */
export function SocialButton({ label, appearance, events, onPress }: Props) {
  return (
    <EventButton
      activeOpacity={1}
      events={events}
      onPress={onPress}
      style={[styles.button, { backgroundColor: appearance.background }]}
    >
      <CachedImage
        source={{ uri: DEFAULT_IMAGE_URL + appearance.logo }}
        resizeMode="contain"
        style={[styles.logo, { height: appearance.logoHeight }]}
      />
      <Typography.L16 isBold color={appearance.color} style={styles.label}>
        {label}
      </Typography.L16>
    </EventButton>
  );
}

/**
 * The logo's width is fixed while its height varies, so the image is fitted into that box.
 * `flexShrink` lets a long label wrap within the row.
 */
const styles = StyleSheet.create({
  button: {
    width: '100%',
    height: 52,
    marginBottom: 12,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
  },
  logo: { width: 20, marginRight: 10 },
  label: { flexShrink: 1, textAlign: 'center' },
});
