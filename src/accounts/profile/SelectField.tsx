/*
 * Draws a box with the chosen value, or a grey placeholder if there is none, and a down arrow. It
 * holds no state: the text changes when the parent passes a new `value`.
 */
import { StyleSheet } from 'react-native';

import { Colors, FontFamily } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

type Props = {
  value: string;
  placeholder: string;
  handleClick: () => void;
  /** The name of the field, for screen readers. */
  label?: string;
};

/** Looks like a text field, but a press calls `handleClick`, which opens a picker. */
export function SelectField({ value, placeholder, handleClick, label }: Props) {
  // An empty `value` counts as no choice, hence `||` and not `??`.
  const text = value || placeholder;
  // Screen readers get the field and its content together, such as "출생 연도, 선택해주세요." before a year
  // is chosen.
  return (
    <EventButton aria-label={label ? `${label}, ${text}` : text} style={styles.box} onPress={handleClick}>
      <Typography.D14 color={value ? Colors.base.black : Colors.base.grey400} style={styles.text}>
        {text}
      </Typography.D14>
      <Icon name="arrow_down" size={16} color={Colors.base.grey600} />
    </EventButton>
  );
}

const styles = StyleSheet.create({
  box: {
    height: 42,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Colors.base.grey250,
  },
  text: { fontFamily: FontFamily.regular },
});
