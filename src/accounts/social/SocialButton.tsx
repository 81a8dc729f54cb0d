import { StyleSheet } from 'react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { EventButton } from '@/ui/buttons/EventButton';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

export type SocialLoginProps = {
  /** "link" ties the social identity to the member `idUser`, without asking the platform again. */
  mode?: 'login' | 'link';
  from?: string;
  idUser?: number | string;
};

type Props = {
  label: string;
  look: { background: string; color: string; logo: string; logoHeight: number };
  events: EventDescriptor[];
  onPress: () => void;
};

export function SocialButton({ label, look, events, onPress }: Props) {
  return (
    <EventButton
      activeOpacity={1}
      events={events}
      onPress={onPress}
      style={[styles.button, { backgroundColor: look.background }]}
    >
      <CachedImage
        source={{ uri: DEFAULT_IMAGE_URL + look.logo }}
        resizeMode="contain"
        style={[styles.logo, { height: look.logoHeight }]}
      />
      <Typography.L16 isBold color={look.color} style={styles.label}>
        {label}
      </Typography.L16>
    </EventButton>
  );
}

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
