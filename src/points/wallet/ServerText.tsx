import { Platform, type TextStyle } from 'react-native';

import { FontFamily } from '@/core/theme';
import { TypographyBase, type TypographyProps } from '@/ui/text/Typography';

import type { handleStyle } from '../handleStyle';

type Weight = TextStyle['fontWeight'];

function getFontFamily(weight: Weight): string {
  if (weight === 'bold' || Number(weight) >= 600) return FontFamily.bold;
  return Number(weight) === 500 ? FontFamily.medium : FontFamily.regular;
}

/** Returns the font styles for a weight. Each weight of the app's font is a font family of its own. */
const getFontStyle = (fontWeight: Weight) => ({
  fontFamily: getFontFamily(fontWeight),
  // Android gets no `fontWeight`, because it would then show the system's font instead of the app's. `fontSynthesis`
  // prevents that browsers make the bold font even bolder.
  ...Platform.select({ ios: { fontWeight }, web: { fontWeight, fontSynthesis: 'none' } }),
});

type Props = TypographyProps & { serverStyle: ReturnType<typeof handleStyle> };

/** A text in the style that the server has sent for it. */
export const ServerText = ({ serverStyle: { color, fontSize, fontWeight }, style, ...rest }: Props) => (
  <TypographyBase {...rest} color={color} style={[{ fontSize }, getFontStyle(fontWeight), style]} />
);
