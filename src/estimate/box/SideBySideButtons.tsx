import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { autoHeight, useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

type Button = {
  label: string;
  backgroundColor: string;
  color?: string;
  disabled?: boolean;
  onPress: () => void;
};

export function SideBySideButtons({ buttons }: { buttons: Button[] }) {
  const isNarrow = useIsNarrow();
  return (
    <View style={styles.row}>
      {buttons.map(({ label, backgroundColor, color = Colors.base.white, ...rest }) => (
        <EventButton
          key={label}
          {...rest}
          activeOpacity={0.8}
          style={[styles.button, isNarrow && autoHeight, { backgroundColor }]}
        >
          <Typography.H14 color={color} style={styles.label}>
            {label}
          </Typography.H14>
        </EventButton>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  button: {
    flex: 1,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderRadius: 4,
  },
  label: { textAlign: 'center' },
});
