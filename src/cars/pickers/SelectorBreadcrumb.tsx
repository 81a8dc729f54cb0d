import { useRef } from 'react';
import { Pressable, ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { TypographyBase } from '@/ui/text/Typography';

export const SELECTOR_HEIGHT = 54;

type Props = {
  stage: number;
  /** The labels of all stages. */
  list: readonly string[];
  /** What the user has chosen so far. These names replace the labels of their stages. */
  selectedList: readonly string[];
  handleSelectorClick: (stage: number) => void;
};

/** Shows the stages of a picker up to the current stage. A tap on a stage returns to that stage. */
export function SelectorBreadcrumb({ stage, list, selectedList, handleSelectorClick }: Props) {
  // If the names are too long for the screen, the row scrolls to its end, where the current stage is.
  const scroller = useRef<ScrollViewInstance>(null);
  return (
    <View role="navigation" aria-label="선택 단계" style={styles.row}>
      <ScrollView
        ref={scroller}
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.items}
        onContentSizeChange={() => scroller.current?.scrollToEnd()}
      >
        {list.slice(0, stage + 1).map((label, index) => {
          const isEarlierStage = index < stage;
          const color = isEarlierStage ? Colors.base.black : Colors.base.grey400;
          return (
            <Pressable
              key={label}
              accessibilityRole="button"
              style={styles.item}
              onPress={() => handleSelectorClick(index)}
            >
              <TypographyBase isBold color={color} letterSpacing={-0.9} style={styles.text}>
                {selectedList[index] || label}
              </TypographyBase>
              {index < list.length - 1 && <Icon name="arrow_right" size={16} color={color} />}
            </Pressable>
          );
        })}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { height: SELECTOR_HEIGHT, borderBottomWidth: 1, borderBottomColor: Colors.base.grey350 },
  items: { paddingHorizontal: 16, gap: 2 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  text: { fontSize: 18 },
});
