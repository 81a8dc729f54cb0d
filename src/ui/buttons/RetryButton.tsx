import { StyleSheet } from 'react-native';

import { useWhenOnlineAgain } from '@/core/navigation/useWhenOnlineAgain';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

type Props = {
  label: string;
  onPress: () => void;
  /** What it does by itself after a loss of the line, if that differs from a press. */
  onOnlineAgain?: () => void;
  /** The request changes something, so only a press may repeat it. */
  isSending?: boolean;
};

/** Repeats a request that has failed. After a loss of the line it does so by itself. */
export function RetryButton({ label, onPress, onOnlineAgain = onPress, isSending }: Props) {
  useWhenOnlineAgain(() => !isSending && onOnlineAgain());
  return (
    <EventButton style={styles.button} onPress={onPress}>
      <Icon name="reload" size={16} color={Colors.base.grey700} />
      <Typography.L13 isBold color={Colors.base.grey700}>
        {label}
      </Typography.L13>
    </EventButton>
  );
}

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
