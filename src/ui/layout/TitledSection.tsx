import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

type Props = {
  title: string;
  children: ReactNode;
  marginTop?: number;
  marginBottom?: number;
  titleMarginBottom?: number;
  /** Leaves the content without horizontal padding. For a list that scrolls to the edges of the screen. */
  isTitlePaddingOnly?: boolean;
  /** Adds an arrow to the title. Called for a press on the title, but only with `isTitlePressable`. */
  handleTitlePress?: () => void;
  isTitlePressable?: boolean;
  /** Adds a yellow star to the title. */
  isYellowStarIcon?: boolean;
};

/** A section of a screen with a title above its content. */
export function TitledSection({
  title,
  children,
  marginTop = 54,
  marginBottom = 0,
  titleMarginBottom = 28,
  isTitlePaddingOnly,
  handleTitlePress,
  isTitlePressable,
  isYellowStarIcon,
}: Props) {
  const titleStyle = [styles.title, { marginBottom: titleMarginBottom }, isTitlePaddingOnly && styles.insets];
  const titleRow = (
    <>
      <Typography.L18 isBold style={styles.text} accessibilityRole={isTitlePressable ? undefined : 'header'}>
        {title}
      </Typography.L18>
      {handleTitlePress && <Icon name="arrow_right" size={18} color={Colors.base.grey400} />}
      {isYellowStarIcon && (
        <View style={styles.star}>
          <Icon name="star" size={18} color={Colors.primary.yellow_reward} />
        </View>
      )}
    </>
  );
  return (
    <View style={[{ marginTop, marginBottom }, !isTitlePaddingOnly && styles.insets]}>
      {/* A title that can't be pressed is a plain view. Screen readers would call a disabled button "dimmed". */}
      {isTitlePressable ? (
        <EventButton onPress={handleTitlePress} style={titleStyle}>
          {titleRow}
        </EventButton>
      ) : (
        <View style={titleStyle}>{titleRow}</View>
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  insets: { paddingHorizontal: 20 },
  title: { flexDirection: 'row', alignItems: 'center' },
  text: { flexShrink: 1 },
  star: { marginLeft: 4 },
});
