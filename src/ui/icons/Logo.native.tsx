/*
 * Draws the logo on phones from the shared SVG content, as a single image with a label for screen
 * readers.
 */
import { SvgXml } from 'react-native-svg';

import type { LogoProps } from './Logo';
import { LOGO_BODY, LOGO_BOX } from './logoShape';

export function Logo({ width, height }: LogoProps) {
  return (
    <SvgXml
      xml={`<svg viewBox="${LOGO_BOX}">${LOGO_BODY}</svg>`}
      width={width}
      height={height}
      accessible
      accessibilityRole="image"
      accessibilityLabel="카브린"
    />
  );
}
