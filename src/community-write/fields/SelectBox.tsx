import { StyleSheet, View } from 'react-native';

import { Colors, FontFamily } from '@/core/theme';
import { FieldRow } from '@/posts/inputs/FieldRow';
import { CloseIconButton } from '@/ui/buttons/CloseIconButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { useMaxLines } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

type Choice = { title: string; text?: string; placeholder: string };

/** On a screen that is narrower than this, the text gets two lines. */
const MIN_WIDTH_FOR_ONE_LINE = 360;

/** The text of the user's choice, or a grey placeholder if nothing is chosen. */
function ChoiceText({ text, placeholder }: Omit<Choice, 'title'>) {
  const isNarrow = useScreenSize().width < MIN_WIDTH_FOR_ONE_LINE;
  return (
    <Typography.P14
      numberOfLines={useMaxLines(isNarrow ? 2 : 1)}
      color={text ? Colors.base.black : Colors.base.grey400}
      style={[styles.text, isNarrow && styles.narrowText]}
    >
      {text || placeholder}
    </Typography.P14>
  );
}

type Props = Choice & {
  btnName: string;
  removeSize?: number;
  handleClick: () => void;
  handleRemove: () => void;
};

/** A row that shows the user's choice. One button opens the picker, and another one removes the choice. */
export function SelectBox({ title, btnName, removeSize = 16, handleClick, handleRemove, ...choice }: Props) {
  const size = `${removeSize}px`;
  return (
    <FieldRow title={title}>
      <View style={styles.choice}>
        <ChoiceText {...choice} />
        {!!choice.text && (
          <CloseIconButton
            label={`${title} 지우기`}
            width={size}
            height={size}
            color={Colors.base.grey500}
            handleClick={() => handleRemove()}
          />
        )}
      </View>
      <EventButton style={styles.button} onPress={() => handleClick()}>
        <Typography.L12>{btnName}</Typography.L12>
      </EventButton>
    </FieldRow>
  );
}

/** A row that shows the chosen colour. The whole row is a button that opens the picker. */
export const ColorSelectRow = ({ title, handlePress, ...choice }: Choice & { handlePress: () => void }) => (
  <FieldRow title={title}>
    <EventButton style={styles.wholeRow} onPress={() => handlePress()}>
      <ChoiceText {...choice} />
      <Icon name="arrow_down" size={18} color={Colors.base.black} />
    </EventButton>
  </FieldRow>
);

const styles = StyleSheet.create({
  text: { flexShrink: 1, fontFamily: FontFamily.regular },
  narrowText: { lineHeight: 18 },
  choice: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 6, marginRight: 8 },
  button: {
    height: 30,
    paddingHorizontal: 10,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.base.grey150,
  },
  wholeRow: {
    flex: 1,
    height: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
});
