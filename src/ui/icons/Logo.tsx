/*
 * Draws the logo in browsers as inline SVG, which screen readers treat as a single labelled image.
 */
import { LOGO_BODY, LOGO_BOX } from './logoShape';

export type LogoProps = { width: number; height: number };

export function Logo({ width, height }: LogoProps) {
  return (
    <svg
      role="img"
      aria-label="카브린"
      width={width}
      height={height}
      viewBox={LOGO_BOX}
      dangerouslySetInnerHTML={{ __html: LOGO_BODY }}
    />
  );
}
