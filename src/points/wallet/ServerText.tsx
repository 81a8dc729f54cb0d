import { Platform, type TextStyle } from 'react-native';

import { FontFamily } from '@/core/theme';
import { TypographyBase, type TypographyProps } from '@/ui/text/Typography';

import type { handleStyle } from '../handleStyle';

type Weight = TextStyle['fontWeight'];

function fontFamilyOf(weight: Weight): string {
  if (weight === 'bold' || Number(weight) >= 600) return FontFamily.bold;
  return Number(weight) === 500 ? FontFamily.medium : FontFamily.regular;
}

/**
 * Each weight of the app's font is a font family of its own. With a `fontWeight` beside it, Android would use the system's
 * font. A browser would make the letters bolder still, which `fontSynthesis` prevents.
 */
const getFont = (fontWeight: Weight) => ({
  fontFamily: fontFamilyOf(fontWeight),
  ...Platform.select({ ios: { fontWeight }, web: { fontWeight, fontSynthesis: 'none' } }),
});

type Props = TypographyProps & { serverStyle: ReturnType<typeof handleStyle> };

/** A text in the style that the server has sent for it. */
export const ServerText = ({ serverStyle: { color, fontSize, fontWeight }, style, ...rest }: Props) => (
  <TypographyBase {...rest} color={color} style={[{ fontSize }, getFont(fontWeight), style]} />
);
