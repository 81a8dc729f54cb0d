/*
 * Draws the parts of a white header in two layouts, chosen by `useIsNarrow`. Normally the
 * container centres the title, while the left and right wrappers lie over its edges with absolute
 * positions. In a narrow header the container becomes a row, and the title and the right wrapper
 * share its width. The left wrapper stays absolute in both cases, so the title itself must keep
 * clear of it.
 */
import { StyleSheet, View, type ViewProps } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography, type TypographyProps } from '@/ui/text/Typography';

export const SCREEN_HEADER_HEIGHT = 52;

/** The parts of a white header, for screens that need more than `ScreenHeader` offers. */
export const HeaderStyles = {
  // The hook stands before `&&`, so it runs on each render, as React requires.
  Container: ({ isBorderBottom, style, ...rest }: ViewProps & { isBorderBottom?: boolean }) => (
    <View
      {...rest}
      style={[styles.container, useIsNarrow() && styles.row, isBorderBottom && styles.line, style]}
    />
  ),
  HeaderLeftWrapper: ({ style, ...rest }: ViewProps) => (
    <View {...rest} style={[styles.leftWrapper, style]} />
  ),
  ArrowIcon: () => (
    <View style={styles.leftIcon}>
      <Icon name="back" />
    </View>
  ),
  CloseIcon: () => (
    <View style={styles.leftIcon}>
      <Icon name="close" />
    </View>
  ),
  Title: ({ style, ...rest }: TypographyProps) => {
    // Normally the title is in the middle of the header. A narrow header has no space for that, so the title stands
    // between the buttons, in two lines if necessary.
    const isNarrow = useIsNarrow();
    // `titleInRow` comes after `style`, so in a row its padding of 4 beats a wider one from the
    // caller. Its left margin of 44 plus that padding starts the text at 48, behind the left icon,
    // which ends at 16 + 24 = 40.
    return (
      <Typography.P16
        accessibilityRole="header"
        numberOfLines={isNarrow ? 2 : 1}
        {...rest}
        style={[styles.title, style, isNarrow && styles.titleInRow]}
      />
    );
  },
  HeaderRightWrapper: ({ style, ...rest }: ViewProps) => (
    <View {...rest} style={[styles.rightWrapper, style, useIsNarrow() && styles.inRow]} />
  ),
  // An empty `color` becomes undefined. The width limit for a row comes last, so `style` can't
  // lift it.
  Text: ({ color, style, ...rest }: TypographyProps) => (
    <Typography.P14 {...rest} color={color || undefined} style={[style, useIsNarrow() && styles.textInRow]} />
  ),
};

const styles = StyleSheet.create({
  container: {
    width: '100%',
    height: SCREEN_HEADER_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.base.white,
  },
  line: { borderBottomWidth: 1, borderBottomColor: Colors.base.grey300 },
  leftWrapper: { position: 'absolute', top: 0, left: 0, width: 52, height: 52 },
  leftIcon: { marginTop: 14, marginLeft: 16, width: 24, height: 24 },
  title: { paddingHorizontal: 52 },
  rightWrapper: {
    position: 'absolute',
    top: 15,
    right: 16,
    flexDirection: 'row',
    alignItems: 'center',
  },
  row: { flexDirection: 'row', paddingRight: 16 },
  inRow: { position: 'relative', top: 0, right: 0 },
  titleInRow: { flex: 1, marginLeft: 44, paddingHorizontal: 4, textAlign: 'center' },
  textInRow: { maxWidth: 56, textAlign: 'right' },
});
