import { useId } from 'react';

import { Colors } from '@/core/theme';

import { iconShapes, type IconName, type IconShape } from './iconShapes';

export type IconProps = {
  /** The name of an icon in `iconShapes`, or the shape of an icon from another file: `reviewShapes.ico_tire`. */
  name: IconName | IconShape;
  size?: number;
  /** Replaces the icon's default colour. An icon with several colours doesn't change. */
  color?: string;
  /** Without a label, the icon is decoration, and screen readers skip it. */
  accessibilityLabel?: string;
};

const blockStyle = { display: 'block', flexShrink: 0 };

/** Draws an icon of the app. For an icon from the image server, use `RemoteIcon`. */
export function Icon({ name, size = 24, color, accessibilityLabel }: IconProps) {
  const shape: IconShape = typeof name === 'string' ? iconShapes[name] : name;
  const { body, box = 24 } = shape;
  const id = useId();
  // An icon refers to its gradients by their IDs, which must be unique on the page. Otherwise an icon could use the
  // gradient of another icon, and lose its colours when that other icon is hidden.
  const bodyWithUniqueIds = body.replace(/( id="|url\(#)/g, `$1${id}`);
  return (
    <svg
      width={size}
      height={size}
      viewBox={`0 0 ${box} ${box}`}
      color={color ?? shape.color ?? Colors.base.black}
      style={blockStyle}
      role={accessibilityLabel ? 'img' : undefined}
      aria-label={accessibilityLabel}
      aria-hidden={!accessibilityLabel}
      dangerouslySetInnerHTML={{ __html: bodyWithUniqueIds }}
    />
  );
}
