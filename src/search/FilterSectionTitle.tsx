/*
 * Draws one row with a bold heading, an optional smaller text in parentheses and an optional help
 * button. It holds no state: the caller decides through the props what appears and what a press
 * does.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { Typography, TypographyBase } from '@/ui/text/Typography';

export type FilterSectionTitleProps = {
  text: string;
  /**
   * The line height follows as this size plus 6, so the default of 16 gives 22.
   */
  textSize?: number;
  /**
   * An empty text counts as none, so no empty parentheses appear.
   */
  subText?: string;
  /**
   * This alone decides whether the button appears. A handler without it has no effect.
   */
  isQuestionMark?: boolean;
  handleQuestionPress?: () => void;
};

/** The title of a section. The question mark beside it opens an explanation. */
export function FilterSectionTitle({
  text,
  textSize = 16,
  subText,
  isQuestionMark = false,
  handleQuestionPress,
}: FilterSectionTitleProps) {
  return (
    <View style={styles.row}>
      <TypographyBase isBold role="heading" lineHeight={textSize + 6} style={{ fontSize: textSize }}>
        {text}
      </TypographyBase>
      {Boolean(subText) && (
        <Typography.L11 color={Colors.base.grey500} style={styles.subText}>
          ({subText})
        </Typography.L11>
      )}
      {isQuestionMark && (
        <EventButton
          aria-label={`${text} 도움말`}
          hitSlop={hitSlop10}
          style={styles.question}
          onPress={handleQuestionPress}
        >
          <Icon name="question" size={16} color={Colors.base.grey400} />
        </EventButton>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  subText: { alignSelf: 'flex-end', marginLeft: 2, marginBottom: 1 },
  question: { marginLeft: 4 },
});
