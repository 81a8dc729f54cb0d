import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { RetryButton } from '@/ui/buttons/RetryButton';
import { Typography } from '@/ui/text/Typography';

/** Stands in the place of what could not be loaded. */
export const LoadFailure = ({ text, onRetry }: { text: string; onRetry?: () => void }) => (
  <View style={styles.note}>
    <Typography.P14 color={Colors.base.grey600}>{text}</Typography.P14>
    {onRetry && <RetryButton label="다시 시도하기" onPress={onRetry} />}
  </View>
);

const styles = StyleSheet.create({
  note: { alignItems: 'center', gap: 16, paddingTop: 160, paddingBottom: 40 },
});
