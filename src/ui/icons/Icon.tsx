import { useId } from 'react';

import { Colors } from '@/core/theme';

import { iconShapes, type IconName, type IconShape } from './iconShapes';

export type IconProps = {
  /** The icons of reviews and comparisons come as shapes: the first script is without them. */
  name: IconName | IconShape;
  size?: number;
  /** Takes the place of the icon's own colour. Icons of several colours keep theirs. */
  color?: string;
  /** Without one the icon is decoration and screen readers pass over it. */
  accessibilityLabel?: string;
};

const block = { display: 'block', flexShrink: 0 };

export function Icon({ name, size = 24, color, accessibilityLabel }: IconProps) {
  const shape: IconShape = typeof name === 'string' ? iconShapes[name] : name;
  const { body, box = 24 } = shape;
  const id = useId();
  // A gradient of a hidden screen draws nothing, so every drawing needs gradients of its own.
  const ownBody = body.replace(/( id="|url\(#)/g, `$1${id}`);
  return (
    <svg
      width={size}
      height={size}
      viewBox={`0 0 ${box} ${box}`}
      color={color ?? shape.color ?? Colors.base.black}
      style={block}
      role={accessibilityLabel ? 'img' : undefined}
      aria-label={accessibilityLabel}
      aria-hidden={!accessibilityLabel}
      dangerouslySetInnerHTML={{ __html: ownBody }}
    />
  );
}
