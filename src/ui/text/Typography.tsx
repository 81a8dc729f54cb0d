import type { Ref } from 'react';
import { Text, type TextInstance, type TextProps, type TextStyle } from 'react-native';

import { Colors, FontFamily } from '@/core/theme';

import { makeTranslationSafe } from './makeTranslationSafe';
import { useUnbrokenWords } from './useUnbrokenWords';

/** Without a `lineHeight`, the text has the normal line height of its font. */
const createTextStyle = (fontSize: number, lineHeight: number | undefined, letterSpacing: number) => ({
  fontSize,
  letterSpacing,
  ...(lineHeight && { lineHeight }),
});

/** The 31 text styles of the design. The number in a name is the font size. */
export const TextStyles = {
  Heading52: createTextStyle(52, undefined, -0.3),
  Heading48: createTextStyle(48, undefined, -0.3),
  Heading32: createTextStyle(32, undefined, -0.3),
  Heading28: createTextStyle(28, undefined, -0.3),
  Heading24: createTextStyle(24, 32, -0.3),
  Heading22: createTextStyle(22, 30, -0.3),
  Heading20: createTextStyle(20, 26, -0.5),
  Heading18: createTextStyle(18, 24, -0.5),
  Heading16: createTextStyle(16, 20, -0.5),
  Heading14: createTextStyle(14, 18, -0.5),
  Heading12: createTextStyle(12, 16, -0.5),
  Paragraph16: createTextStyle(16, 24, -0.3),
  Paragraph15: createTextStyle(15, 24, -0.3),
  Paragraph14: createTextStyle(14, 24, -0.3),
  Paragraph13: createTextStyle(13, 20, -0.5),
  Paragraph12: createTextStyle(12, 18, -0.5),
  Paragraph11: createTextStyle(11, 16, -0.5),
  Paragraph10: createTextStyle(10, 15, -0.5),
  Description14: createTextStyle(14, 20, -0.3),
  Description12: createTextStyle(12, 18, -0.3),
  Description11: createTextStyle(11, 16, -0.3),
  Description10: createTextStyle(10, 15, -0.3),
  Label36: createTextStyle(36, undefined, -0.5),
  Label18: createTextStyle(18, 24, -0.5),
  Label16: createTextStyle(16, 20, -0.5),
  Label14: createTextStyle(14, 18, -0.5),
  Label13: createTextStyle(13, 16, -0.5),
  Label12: createTextStyle(12, 16, -0.5),
  Label11: createTextStyle(11, 16, -0.5),
  Label10: createTextStyle(10, 13, -0.5),
  Label08: createTextStyle(8, 10, -0.5),
} satisfies Record<string, TextStyle>;

export type TypographyProps = TextProps & {
  ref?: Ref<TextInstance>;
  isBold?: boolean;
  color?: string;
  isUnderline?: boolean;
  /** Only for `TypographyBase`. The members of `Typography` have a fixed letter spacing. */
  letterSpacing?: number | string;
  /** Has no effect on members of `Typography` that have a fixed line height. */
  lineHeight?: number | string;
};

/** Accepts numbers and texts such as "22px". */
const toNumber = (length: number | string) =>
  typeof length === 'number' ? length : Number.parseFloat(length);

/** The base of all texts in the app. Use it only for a font size that `Typography` doesn't have. */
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
  const { children, ...textProps } = useUnbrokenWords(rest);
  return (
    <Text allowFontScaling={false} lineBreakStrategyIOS="hangul-word" {...textProps} style={[base, ownStyle]}>
      {makeTranslationSafe(children)}
    </Text>
  );
}

const createText = (textStyle: TextStyle, isBoldByDefault = false) =>
  function TypographyText({ isBold = isBoldByDefault, style: ownStyle, ...rest }: TypographyProps) {
    return <TypographyBase {...rest} isBold={isBold} style={[textStyle, ownStyle]} />;
  };

const createHeading = (textStyle: TextStyle) => createText(textStyle, true);

/**
 * The texts of all screens: headings (H), paragraphs (P), descriptions (D) and labels (L) in their font sizes. Headings
 * are bold unless `isBold` is false.
 */
export const Typography = {
  H52: createHeading(TextStyles.Heading52),
  H48: createHeading(TextStyles.Heading48),
  H32: createHeading(TextStyles.Heading32),
  H28: createHeading(TextStyles.Heading28),
  H24: createHeading(TextStyles.Heading24),
  H22: createHeading(TextStyles.Heading22),
  H20: createHeading(TextStyles.Heading20),
  H18: createHeading(TextStyles.Heading18),
  H16: createHeading(TextStyles.Heading16),
  H14: createHeading(TextStyles.Heading14),
  H12: createHeading(TextStyles.Heading12),
  P16: createText(TextStyles.Paragraph16),
  P15: createText(TextStyles.Paragraph15),
  P14: createText(TextStyles.Paragraph14),
  P13: createText(TextStyles.Paragraph13),
  P12: createText(TextStyles.Paragraph12),
  P11: createText(TextStyles.Paragraph11),
  P10: createText(TextStyles.Paragraph10),
  D14: createText(TextStyles.Description14),
  D12: createText(TextStyles.Description12),
  D11: createText(TextStyles.Description11),
  L36: createText(TextStyles.Label36),
  L18: createText(TextStyles.Label18),
  L16: createText(TextStyles.Label16),
  L14: createText(TextStyles.Label14),
  L13: createText(TextStyles.Label13),
  L12: createText(TextStyles.Label12),
  L11: createText(TextStyles.Label11),
  L10: createText(TextStyles.Label10),
  L8: createText(TextStyles.Label08),
};
