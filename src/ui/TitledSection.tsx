/*
 * Lays out a block of content under a title row, which can also hold an arrow and a star. The
 * title row is an `EventButton` in every case, and is disabled unless the title is pressable.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';

import { EventButton } from './EventButton';
import { Icon } from './Icon';
import { Typography } from './Typography';

type Props = {
  title: string;
  children: ReactNode;
  marginTop?: number;
  marginBottom?: number;
  titleMarginBottom?: number;
  /** For content that scrolls to the edges of the screen. */
  isTitlePaddingOnly?: boolean;
  /** Shows an arrow, whether or not the title can be pressed. */
  handleTitlePress?: () => void;
  /**
   * Needed in addition to `handleTitlePress`: without it the title is disabled and has the role of
   * a header, even if the arrow shows.
   */
  isTitlePressable?: boolean;
  isYellowStarIcon?: boolean;
};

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
  // The side padding of 20 goes either on the whole section or, with `isTitlePaddingOnly`, on the
  // title row alone. It is never on both, which would indent the title by 40.
  return (
    <View style={[{ marginTop, marginBottom }, !isTitlePaddingOnly && styles.insets]}>
      <EventButton
        disabled={!isTitlePressable}
        accessibilityRole={isTitlePressable ? 'button' : 'header'}
        onPress={handleTitlePress}
        style={[styles.title, { marginBottom: titleMarginBottom }, isTitlePaddingOnly && styles.insets]}
      >
        <Typography.L18 isBold>{title}</Typography.L18>
        {handleTitlePress && <Icon name="arrow_right" size={18} color={Colors.base.grey400} />}
        {isYellowStarIcon && (
          <View style={styles.star}>
            <Icon name="star" size={18} color={Colors.primary.yellow_reward} />
          </View>
        )}
      </EventButton>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  insets: { paddingHorizontal: 20 },
  title: { flexDirection: 'row', alignItems: 'center' },
  star: { marginLeft: 4 },
});
