/*
 * Puts the body of a shape into an SVG string for `SvgXml`, with a square `viewBox` of 24 units
 * unless the shape has its own `box`.
 */
import { SvgXml } from 'react-native-svg';

import { Colors } from '@/core/theme';

import type { IconProps } from './Icon';
import { iconShapes, type IconShape } from './iconShapes';

/** Draws an icon of the app on phones. `Icon.tsx` does the same in browsers. */
export function Icon({ name, size = 24, color, accessibilityLabel }: IconProps) {
  const shape: IconShape = typeof name === 'string' ? iconShapes[name] : name;
  const { body, box = 24 } = shape;
  // `currentColor` in the body takes the caller's colour, then that of the shape, then black.
  return (
    <SvgXml
      xml={`<svg viewBox="0 0 ${box} ${box}">${body}</svg>`}
      width={size}
      height={size}
      color={color ?? shape.color ?? Colors.base.black}
      accessible={!!accessibilityLabel}
      accessibilityRole={accessibilityLabel ? 'image' : undefined}
      accessibilityLabel={accessibilityLabel}
    />
  );
}
