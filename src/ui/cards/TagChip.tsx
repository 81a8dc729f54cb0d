/*
 * Draws a small label whose background, border and text colours all come from one entry of
 * `tagTheme`. `TagChip` hands the theme to both the box and the text, and each of them falls back
 * to `default` by itself, so the two fallbacks have to stay the same.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors, FontFamily } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

const { base, primary } = Colors;

/** The colours of a `TagChip`. */
export const tagTheme = {
  default: { background: base.white, border: base.grey300, text: base.black },
  highlightRed: { background: primary.red_kavrin, border: primary.red_kavrin, text: base.white },
  highlightBlue: { background: primary.blue_kavrin, border: primary.blue_kavrin, text: base.white },
  hazyRed: {
    background: 'rgba(239, 51, 51, 0.1)',
    border: 'rgba(239, 51, 51, 0.1)',
    text: primary.red_kavrin,
  },
  hazyBlue: {
    background: 'rgba(14, 153, 252, 0.1)',
    border: 'rgba(14, 153, 252, 0.1)',
    text: primary.blue_kavrin,
  },
  hazyGrey: { background: base.grey300, border: base.grey300, text: base.grey800 },
  hollowRed: { background: base.white, border: primary.red_kavrin, text: primary.red_kavrin },
  rewardYellow: { background: base.white, border: primary.yellow_reward, text: base.black },
  darkGrey: { background: base.grey700, border: base.grey700, text: base.white },
  grey: { background: base.grey250, border: base.grey250, text: base.grey800 },
  black: { background: base.black, border: base.black, text: base.white },
} as const;

/**
 * Derived from the table, so a new entry there is a valid theme at once, and removing one makes
 * the type check fail wherever its name is still used.
 */
export type TagTheme = keyof typeof tagTheme;

/**
 * For these themes, `isBold={false}` has no effect.
 */
const ALWAYS_BOLD: readonly TagTheme[] = ['highlightRed', 'black'];

type StyleProps = { theme?: TagTheme; isBold?: boolean };

/** A small label with a border, such as "N" for a new message. It stands at the beginning of a list row. */
export function TagChip({ tagName, theme, isBold }: StyleProps & { tagName: string }) {
  // An omitted `theme` is passed on as undefined, which is what makes the default parameters of
  // the two parts apply.
  return (
    <TagBlock theme={theme}>
      <TagName theme={theme} isBold={isBold}>
        {tagName}
      </TagName>
    </TagBlock>
  );
}

function TagBlock({ theme = 'default', children }: PropsWithChildren<Pick<StyleProps, 'theme'>>) {
  const { background, border } = tagTheme[theme];
  // Themes such as `grey` repeat the background as the border colour instead of dropping the
  // border, so chips of all themes have the same height.
  return <View style={[styles.block, { backgroundColor: background, borderColor: border }]}>{children}</View>;
}

/** The text of a `TagChip`. In some themes it is always bold. */
function TagName({ theme = 'default', isBold, children }: PropsWithChildren<StyleProps>) {
  // Either condition is enough: `black` is bold without `isBold`, `grey` only with it. The weight
  // comes from the choice of font family.
  const fontFamily = isBold || ALWAYS_BOLD.includes(theme) ? FontFamily.bold : FontFamily.regular;
  return (
    <Typography.P10 color={tagTheme[theme].text} style={{ fontFamily }}>
      {children}
    </Typography.P10>
  );
}

/**
 * The height includes the border, so 18 - 2 * 1 = 16 points remain for the text.
 */
const styles = StyleSheet.create({
  block: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    height: 18,
    paddingHorizontal: 4,
    borderRadius: 2,
    marginRight: 4,
    borderWidth: 1,
  },
});
