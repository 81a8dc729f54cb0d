/*
 * Draws a reload icon and a bold label side by side in a grey outline. It keeps no state and sends
 * no request itself, so the caller has to do that in `onPress`.
 */
import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

type Props = { label: string; onPress: () => void };

/** A button with a reload icon, for repeating a request that has failed. */
export const RetryButton = ({ label, onPress }: Props) => (
  <EventButton style={styles.button} onPress={onPress}>
    <Icon name="reload" size={16} color={Colors.base.grey700} />
    <Typography.L13 isBold color={Colors.base.grey700}>
      {label}
    </Typography.L13>
  </EventButton>
);

/**
 * The radius is half the height, 40 / 2 = 20, which makes the ends semicircles. Change both
 * together.
 */
const styles = StyleSheet.create({
  button: {
    height: 40,
    paddingHorizontal: 18,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: Colors.base.grey300,
  },
});
