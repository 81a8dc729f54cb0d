/*
 * Draws the empty box at all times and lays the checked one over it, with an opacity of 1 or 0.
 * Checking the box therefore changes no layout. An optional text follows in the same row.
 */
import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { Typography, type TypographyProps } from '@/ui/text/Typography';

type Props = {
  isChecked?: boolean;
  isBold?: boolean;
  width?: number;
  height?: number;
  text?: string;
  textColor?: string;
  TextStyle?: ComponentType<TypographyProps>;
};

/** Only draws a checkbox. To make it work, put it into a button that has the role `checkbox` and the checked state. */
export function CheckBox({
  isChecked = false,
  isBold = false,
  width = 20,
  height = 20,
  text = '',
  textColor = Colors.base.black,
  TextStyle = Typography.L12,
}: Props) {
  // The icon is square, so the shorter side limits it: 24 by 20 gives an icon of 20, centred in
  // the box.
  const size = Math.min(width, height);
  // The row may shrink only if it has a text. Both the row and the text need `flexShrink`, or a
  // long text would not wrap within the parent.
  return (
    <View style={[styles.row, text !== '' && styles.shrinking]}>
      <View style={[styles.box, { width, height }]}>
        <Icon name="checkbox_empty" size={size} />
        <View style={[StyleSheet.absoluteFill, styles.box, { opacity: isChecked ? 1 : 0 }]}>
          <Icon name="checkbox_checked" size={size} />
        </View>
      </View>
      {text !== '' && (
        <TextStyle isBold={isBold} color={textColor} style={styles.text}>
          {text}
        </TextStyle>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  shrinking: { flexShrink: 1 },
  box: { alignItems: 'center', justifyContent: 'center' },
  text: { marginLeft: 2, flexShrink: 1 },
});
