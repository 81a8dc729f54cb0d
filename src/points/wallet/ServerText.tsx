import { Platform } from 'react-native';

import { TypographyBase, type TypographyProps } from '@/ui/text/Typography';

import type { handleStyle } from '../handleStyle';

type Props = TypographyProps & { look: ReturnType<typeof handleStyle> };

/** A text in a style of the server's choice. */
export function ServerText({ look: { color, fontSize, fontWeight }, style, ...rest }: Props) {
  return (
    <TypographyBase
      {...rest}
      color={color}
      isBold={fontWeight === 'bold' || Number(fontWeight) >= 600}
      // Each weight of the app's font is a family of its own. Asked for a weight, Android takes the system's font.
      style={[{ fontSize }, Platform.OS !== 'android' && { fontWeight }, style]}
    />
  );
}
