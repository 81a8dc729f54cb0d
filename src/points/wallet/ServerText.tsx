import { Platform, type TextStyle } from 'react-native';

import { FontFamily } from '@/core/theme';
import { TypographyBase, type TypographyProps } from '@/ui/text/Typography';

import type { handleStyle } from '../handleStyle';

type Weight = TextStyle['fontWeight'];

function familyOf(weight: Weight): string {
  if (weight === 'bold' || Number(weight) >= 600) return FontFamily.bold;
  return Number(weight) === 500 ? FontFamily.medium : FontFamily.regular;
}

/**
 * Each weight of the app's font is a family of its own. Asked for a weight on top of that, Android would take
 * the system's font, and a browser would thicken the letters once more.
 */
const weighted = (fontWeight: Weight) => ({
  fontFamily: familyOf(fontWeight),
  ...Platform.select({ ios: { fontWeight }, web: { fontWeight, fontSynthesis: 'none' } }),
});

type Props = TypographyProps & { look: ReturnType<typeof handleStyle> };

/** A text in a style of the server's choice. */
export const ServerText = ({ look: { color, fontSize, fontWeight }, style, ...rest }: Props) => (
  <TypographyBase {...rest} color={color} style={[{ fontSize }, weighted(fontWeight), style]} />
);
