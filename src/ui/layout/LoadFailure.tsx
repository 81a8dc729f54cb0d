import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { RetryButton } from '@/ui/buttons/RetryButton';
import { Typography } from '@/ui/text/Typography';

type Props = { text: string; onRetry?: () => void };

/** A message that replaces the content of a screen if it can't be loaded. */
export const LoadFailure = ({ text, onRetry }: Props) => (
  <View style={styles.note}>
    <Typography.P14 color={Colors.base.grey600}>{text}</Typography.P14>
    {onRetry && <RetryButton label="다시 시도하기" onPress={onRetry} />}
  </View>
);

/** Like `LoadFailure`, but in one line, for a card or a section of a screen. */
export const LoadFailureLine = ({ text, onRetry }: Required<Props>) => (
  <View style={styles.line}>
    <Typography.P13 color={Colors.base.grey600} style={styles.text}>
      {text}
    </Typography.P13>
    <RetryButton label="다시 시도하기" onPress={onRetry} />
  </View>
);

const styles = StyleSheet.create({
  note: { alignItems: 'center', gap: 16, paddingTop: 160, paddingBottom: 40 },
  line: { width: '100%', flexDirection: 'row', alignItems: 'center', gap: 12 },
  text: { flex: 1 },
});
