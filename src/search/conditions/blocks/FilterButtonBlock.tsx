import { Platform, StyleSheet, View } from 'react-native';

import { LIGHT_RED } from '@/cars/cards/chip';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { useColumnCount } from '@/ui/layout/useIsNarrow';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

import { FilterSectionTitle, type FilterSectionTitleProps } from '../../FilterSectionTitle';
import { CAPACITY_LIST, MAX_CAPACITY } from '../choices';
import type { Choice, ChoiceTarget } from '../types';

const GAP = 8;

type Selection = {
  /** The number of buttons in a row. */
  breakItemNum?: number;
  target: ChoiceTarget;
  selectedList: readonly Choice[];
  /** The caller selects the item, or deselects it if it is selected. */
  handleButtonPress: (target: ChoiceTarget, item: Choice) => void;
};

type GridProps = Selection & { list: readonly Choice[] };

/** The button for one item of a condition. Its width depends on the number of buttons in a row. */
function FilterChoiceButton({
  item,
  breakItemNum = 4,
  target,
  selectedList,
  handleButtonPress,
}: Selection & { item: Choice }) {
  const screen = useScreenSize();
  const columnCount = useColumnCount(breakItemNum);
  // The two margins are 40 points together. Android and browsers may round the widths of the buttons up. So one more
  // point stays free there, or the last button would not fit into its row.
  const sideMargins = Platform.OS === 'ios' ? 40 : 41;
  const width = (screen.width - sideMargins - GAP * (columnCount - 1)) / columnCount;
  const isSelected = selectedList.includes(item);
  const isHighestCapacity = target === 'capacityList' && item === CAPACITY_LIST.at(-1);
  return (
    <EventButton
      // Phones pass `accessibilityState` to the screen reader, and browsers `aria-pressed`.
      accessibilityState={{ selected: isSelected }}
      aria-pressed={isSelected}
      style={[styles.button, isSelected && styles.selected, { width }]}
      onPress={() => handleButtonPress(target, item)}
    >
      <Typography.L12 color={isSelected ? Colors.primary.red_kavrin : Colors.base.black} style={styles.label}>
        {isHighestCapacity ? MAX_CAPACITY : item}
      </Typography.L12>
    </EventButton>
  );
}

const FilterButtonGrid = ({ list, ...selection }: GridProps) => (
  <View style={styles.grid}>
    {list.map((item) => (
      <FilterChoiceButton {...selection} key={item} item={item} />
    ))}
  </View>
);

/** A grid of buttons with a title. The user can select several of them. */
export function FilterButtonBlock({
  text,
  subText,
  isQuestionMark,
  handleQuestionPress,
  ...grid
}: FilterSectionTitleProps & GridProps) {
  return (
    <View role="group" aria-label={text}>
      <FilterSectionTitle
        text={text}
        subText={subText}
        isQuestionMark={isQuestionMark}
        handleQuestionPress={handleQuestionPress}
      />
      <FilterButtonGrid {...grid} />
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { marginTop: 16, flexDirection: 'row', flexWrap: 'wrap', columnGap: GAP },
  button: {
    minHeight: 44,
    marginBottom: GAP,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
    borderWidth: 1,
    borderColor: Colors.base.grey300,
    backgroundColor: Colors.base.white,
  },
  selected: { borderColor: Colors.primary.red_kavrin, backgroundColor: LIGHT_RED },
  label: { textAlign: 'center' },
});
