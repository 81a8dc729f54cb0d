/*
 * Shows a grey message, centred across the width, and below it a retry button that appears only if
 * the caller passes `onRetry`; without that callback the user sees the text alone, so leave it out
 * where another attempt makes no sense.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Typography } from '@/ui/text/Typography';

/** Stands in the place of a post or a thread that did not come. */
export const LoadFailure = ({ text, onRetry }: { text: string; onRetry?: () => void }) => (
  <View style={styles.note}>
    <Typography.P14 color={Colors.base.grey600}>{text}</Typography.P14>
    {onRetry && (
      <EventButton style={styles.retry} onPress={onRetry}>
        <Typography.L14>다시 시도하기</Typography.L14>
      </EventButton>
    )}
  </View>
);

const styles = StyleSheet.create({
  note: { alignItems: 'center', gap: 16, paddingTop: 160, paddingBottom: 40 },
  retry: {
    paddingVertical: 12,
    paddingHorizontal: 20,
    borderWidth: 1,
    borderColor: Colors.base.grey300,
    borderRadius: 4,
  },
});
