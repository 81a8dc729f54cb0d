import type { Ref } from 'react';
import { Text, type TextInstance, type TextProps, type TextStyle } from 'react-native';

import { Colors, FontFamily } from '@/core/theme';

import { makeTranslationSafe } from './makeTranslationSafe';
import { useWholeWords } from './useWholeWords';

/** The 31 fixed styles: size, line height where it has one, letter spacing. */
const style = (fontSize: number, lineHeight: number | undefined, letterSpacing: number) => ({
  fontSize,
  letterSpacing,
  ...(lineHeight && { lineHeight }),
});

export const TextStyles = {
  Heading52: style(52, undefined, -0.3),
  Heading48: style(48, undefined, -0.3),
  Heading32: style(32, undefined, -0.3),
  Heading28: style(28, undefined, -0.3),
  Heading24: style(24, 32, -0.3),
  Heading22: style(22, 30, -0.3),
  Heading20: style(20, 26, -0.5),
  Heading18: style(18, 24, -0.5),
  Heading16: style(16, 20, -0.5),
  Heading14: style(14, 18, -0.5),
  Heading12: style(12, 16, -0.5),
  Paragraph16: style(16, 24, -0.3),
  Paragraph15: style(15, 24, -0.3),
  Paragraph14: style(14, 24, -0.3),
  Paragraph13: style(13, 20, -0.5),
  Paragraph12: style(12, 18, -0.5),
  Paragraph11: style(11, 16, -0.5),
  Paragraph10: style(10, 15, -0.5),
  Description14: style(14, 20, -0.3),
  Description12: style(12, 18, -0.3),
  Description11: style(11, 16, -0.3),
  Description10: style(10, 15, -0.3),
  Label36: style(36, undefined, -0.5),
  Label18: style(18, 24, -0.5),
  Label16: style(16, 20, -0.5),
  Label14: style(14, 18, -0.5),
  Label13: style(13, 16, -0.5),
  Label12: style(12, 16, -0.5),
  Label11: style(11, 16, -0.5),
  Label10: style(10, 13, -0.5),
  Label08: style(8, 10, -0.5),
} satisfies Record<string, TextStyle>;

export type TypographyProps = TextProps & {
  ref?: Ref<TextInstance>;
  isBold?: boolean;
  color?: string;
  isUnderline?: boolean;
  /** Has no effect on the members of `Typography`: each has its own spacing. */
  letterSpacing?: number | string;
  /** Only for the styles that have no line height of their own. */
  lineHeight?: number | string;
};

/** Lengths come as numbers or as texts such as "22px". */
const toNumber = (length: number | string) =>
  typeof length === 'number' ? length : Number.parseFloat(length);

/**
 * The one text of the app. Its designed size holds, whatever font size the system is set to, and its lines end
 * between words.
 */
export function TypographyBase({
  isBold,
  color = Colors.base.black,
  isUnderline,
  letterSpacing = -0.5,
  lineHeight,
  style: ownStyle,
  ...rest
}: TypographyProps) {
  const base: TextStyle = {
    fontFamily: isBold ? FontFamily.bold : FontFamily.medium,
    color,
    letterSpacing: toNumber(letterSpacing),
    textDecorationLine: isUnderline ? 'underline' : 'none',
    ...(lineHeight !== undefined && { lineHeight: toNumber(lineHeight) }),
  };
  const { children, ...text } = useWholeWords(rest);
  return (
    <Text allowFontScaling={false} lineBreakStrategyIOS="hangul-word" {...text} style={[base, ownStyle]}>
      {makeTranslationSafe(children)}
    </Text>
  );
}

const text = (textStyle: TextStyle, isBoldByDefault = false) =>
  function TypographyText({ isBold = isBoldByDefault, style: ownStyle, ...rest }: TypographyProps) {
    return <TypographyBase {...rest} isBold={isBold} style={[textStyle, ownStyle]} />;
  };

const heading = (textStyle: TextStyle) => text(textStyle, true);

export const Typography = {
  H52: heading(TextStyles.Heading52),
  H48: heading(TextStyles.Heading48),
  H32: heading(TextStyles.Heading32),
  H28: heading(TextStyles.Heading28),
  H24: heading(TextStyles.Heading24),
  H22: heading(TextStyles.Heading22),
  H20: heading(TextStyles.Heading20),
  H18: heading(TextStyles.Heading18),
  H16: heading(TextStyles.Heading16),
  H14: heading(TextStyles.Heading14),
  H12: heading(TextStyles.Heading12),
  P16: text(TextStyles.Paragraph16),
  P15: text(TextStyles.Paragraph15),
  P14: text(TextStyles.Paragraph14),
  P13: text(TextStyles.Paragraph13),
  P12: text(TextStyles.Paragraph12),
  P11: text(TextStyles.Paragraph11),
  P10: text(TextStyles.Paragraph10),
  D14: text(TextStyles.Description14),
  D12: text(TextStyles.Description12),
  D11: text(TextStyles.Description11),
  L36: text(TextStyles.Label36),
  L18: text(TextStyles.Label18),
  L16: text(TextStyles.Label16),
  L14: text(TextStyles.Label14),
  L13: text(TextStyles.Label13),
  L12: text(TextStyles.Label12),
  L11: text(TextStyles.Label11),
  L10: text(TextStyles.Label10),
  L8: text(TextStyles.Label08),
};
