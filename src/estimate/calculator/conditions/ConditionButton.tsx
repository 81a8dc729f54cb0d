/*
 * Draws one cell of a condition grid as a radio button, in the width that the parent has
 * calculated. It doesn't remember whether it is selected: a press only reports the value, and the
 * look changes when the parent renders it again with a new `isSelected`.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { Colors, colorTheme } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

type Props = {
  /** Null leaves this cell of the grid empty. */
  value: number | null;
  buttonWidth: number;
  buttonText: string;
  isSelected: boolean;
  isBlueTheme?: boolean;
  onPress: (choice: { value: number }) => void;
};

/**
 * The border colour is also used for the text of a selected button.
 */
const RED = { borderColor: Colors.primary.red_kavrin, backgroundColor: colorTheme.extendedRed.red100 };
const BLUE = { borderColor: Colors.primary.blue_kavrin, backgroundColor: colorTheme.extendedBlue.blue100 };

/** One value that the user can select for a condition, such as a term of 48 months. */
export function ConditionButton({
  value,
  buttonWidth: width,
  buttonText,
  isSelected,
  isBlueTheme,
  onPress,
}: Props) {
  // The empty cell keeps its width and height, so it still takes up a place in the row, but it
  // can't be pressed and has no radio role.
  if (value === null) return <View style={[styles.cell, { width }]} />;
  const accent = isBlueTheme ? BLUE : RED;
  return (
    <Pressable
      role="radio"
      aria-checked={isSelected}
      style={[styles.cell, styles.button, { width }, isSelected && accent]}
      onPress={() => onPress({ value })}
    >
      <Typography.L14 color={isSelected ? accent.borderColor : Colors.base.black} style={styles.text}>
        {buttonText}
      </Typography.L14>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  cell: { height: 40 },
  text: { textAlign: 'center' },
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 8,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Colors.base.grey300,
    backgroundColor: Colors.base.white,
  },
});
