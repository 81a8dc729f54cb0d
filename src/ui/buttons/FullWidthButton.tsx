/*
 * Renders a bold, centred label inside an `EventButton` that fills its parent's width, with height
 * and colours taken from the props.
 */
import { StyleSheet, type DimensionValue } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

import { EventButton } from './EventButton';
import { hitSlop10 } from './hitSlop';

type Props = {
  text?: string;
  /**
   * While this is true, the background is grey350 even if `backgroundColor` is given. The label
   * keeps its `color`.
   */
  disabled?: boolean;
  /**
   * A number means points, 42 by default. A string such as '50%' is relative to the parent.
   */
  height?: DimensionValue;
  /** The label's colour. */
  color?: string;
  backgroundColor?: string;
  onPress?: () => void;
};

/** A button with a text, as wide as its parent. By default it is red. */
export function FullWidthButton({
  text = '',
  disabled = false,
  height = 42,
  color = Colors.base.white,
  backgroundColor = Colors.primary.red_kavrin,
  onPress,
}: Props) {
  return (
    <EventButton
      disabled={disabled}
      onPress={onPress}
      hitSlop={hitSlop10}
      style={[styles.button, { height, backgroundColor: disabled ? Colors.base.grey350 : backgroundColor }]}
    >
      <Typography.L14 isBold color={color} style={styles.label}>
        {text}
      </Typography.L14>
    </EventButton>
  );
}

const styles = StyleSheet.create({
  button: { width: '100%', alignItems: 'center', justifyContent: 'center', borderRadius: 4 },
  label: { textAlign: 'center' },
});
