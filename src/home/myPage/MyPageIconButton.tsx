/*
 * Stacks an icon above a title in one button and can lay a dot over the icon's corner. The dot is
 * positioned against a view that wraps just the icon, so it stays at the icon however wide the
 * button becomes. The label for screen readers carries the same news as the dot.
 */
import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Typography } from '@/ui/text/Typography';

type Props = {
  title: string;
  /**
   * Rendered without props, so the component has to bring its own size and color.
   */
  IconComponent: ComponentType;
  handleIconPress?: () => void;
  noticeDotEnabled?: boolean;
  /**
   * The label reads this out even for a small dot. A 0 is kept, since `??` replaces just null and
   * undefined; without a value the label says that there is news.
   */
  dotInnerText?: number | string;
  /** A small dot has no room for `dotInnerText`, and is empty. */
  dotSize?: 'normal' | 'small';
  events?: EventDescriptor[];
};

/** A button with an icon and a title. With `noticeDotEnabled`, the icon has a red dot: there is something new. */
export function MyPageIconButton({
  title,
  IconComponent,
  handleIconPress,
  noticeDotEnabled = false,
  dotInnerText,
  dotSize = 'normal',
  events,
}: Props) {
  return (
    <EventButton
      aria-label={noticeDotEnabled ? `${title}, 새 소식 ${dotInnerText ?? '있음'}` : title}
      activeOpacity={1}
      events={events}
      style={styles.button}
      onPress={handleIconPress}
    >
      <View>
        <IconComponent />
        {noticeDotEnabled && (
          <View style={[styles.dot, styles[dotSize]]}>
            {dotSize === 'normal' && (
              <Typography.L10 isBold color={Colors.base.white}>
                {dotInnerText}
              </Typography.L10>
            )}
          </View>
        )}
      </View>
      <Typography.L13>{title}</Typography.L13>
    </EventButton>
  );
}

/**
 * With a radius of 8, the normal dot is a circle of 16 for one digit, and a longer text widens it
 * into a pill.
 */
const styles = StyleSheet.create({
  button: { flex: 1, alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center', gap: 10 },
  dot: { position: 'absolute', borderRadius: 8, backgroundColor: Colors.primary.red_kavrin },
  normal: {
    top: -5,
    right: -7,
    minWidth: 16,
    height: 16,
    paddingHorizontal: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  small: { top: 0, right: -3, width: 4, height: 4 },
});
