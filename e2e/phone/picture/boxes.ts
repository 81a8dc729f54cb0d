import { toSvgColor, tag } from './svg';
import type { System } from '../fakes/device';
import type { Props } from '../fakes/views';
import type { Size } from '../layout/geometry';

type Shadow = {
  offsetX: number;
  offsetY: number;
  blurRadius?: number;
  spreadDistance?: number;
  color?: number;
  inset?: boolean;
};
type Gradient = {
  type: string;
  direction?: { type: string; value: number | string };
  colorStops: { color: number; position?: string | number | null }[];
};

const CORNERS = ['TopLeft', 'TopRight', 'BottomRight', 'BottomLeft'];
const SIDES = ['Top', 'Right', 'Bottom', 'Left'];
const DIRECTIONS: Record<string, number> = { 'to top': 0, 'to right': 90, 'to bottom': 180, 'to left': 270 };

/**
 * Returns the outline of a box with its round corners, as the path of an SVG element. `growth` makes the outline larger by so
 * many points at each side, or smaller if it is negative.
 */
export function getOutlinePath(props: Props, { width, height }: Size, growth = 0): string {
  const [left, top] = [-growth, -growth];
  const [right, bottom] = [Math.max(width + growth, -growth), Math.max(height + growth, -growth)];
  const maxRadius = Math.min(width, height) / 2;
  const [topLeft, topRight, bottomRight, bottomLeft] = CORNERS.map((corner) => {
    const value = props[`border${corner}Radius`] ?? props.borderRadius ?? 0;
    const isPercentage = String(value).endsWith('%');
    const radius = isPercentage ? (parseFloat(String(value)) / 50) * maxRadius : Number(value);
    return radius > 0 ? Math.max(Math.min(radius, maxRadius) + growth, 0) : 0;
  }) as [number, number, number, number];
  const arcTo = (radius: number, x: number, y: number) => `A${radius} ${radius} 0 0 1 ${x} ${y}`;
  return [
    `M${topLeft + left} ${top}`,
    `H${right - topRight}${arcTo(topRight, right, topRight + top)}`,
    `V${bottom - bottomRight}${arcTo(bottomRight, right - bottomRight, bottom)}`,
    `H${bottomLeft + left}${arcTo(bottomLeft, left, bottom - bottomLeft)}`,
    `V${topLeft + top}${arcTo(topLeft, topLeft + left, top)}Z`,
  ].join('');
}

/** Returns all shadows of a view. The systems also have styles of their own for them: `shadowOpacity` and `elevation`. */
function getShadows(props: Props, system: System): Shadow[] {
  const shadows = [...((props.boxShadow ?? []) as Shadow[])];
  if (system === 'ios' && props.shadowOpacity) {
    const { width = 0, height = 0 } = (props.shadowOffset ?? {}) as Partial<Size>;
    const color = Math.round(Number(props.shadowOpacity) * 255) * 2 ** 24;
    shadows.push({ offsetX: width, offsetY: height, blurRadius: Number(props.shadowRadius ?? 0) * 2, color });
  }
  if (system === 'android' && props.elevation && props.backgroundColor) {
    const height = Number(props.elevation);
    shadows.push({ offsetX: 0, offsetY: height / 2, blurRadius: height * 2, color: 0x33000000 });
  }
  return shadows;
}

function paintShadow(shadow: Shadow, props: Props, size: Size, id: string): string {
  const { offsetX, offsetY, blurRadius = 0, spreadDistance = 0, color = 0xff000000 } = shadow;
  const blur = tag('feGaussianBlur', { stdDeviation: blurRadius / 2 });
  const filter = tag('filter', { id, x: '-50%', y: '-50%', width: '200%', height: '200%' }, blur);
  const transform = `translate(${offsetX} ${offsetY})`;
  const d = getOutlinePath(props, size, spreadDistance);
  return (
    filter +
    tag('path', { d, transform, fill: toSvgColor(color), filter: blurRadius ? `url(#${id})` : undefined })
  );
}

/** Paints a linear gradient. Its line goes through the centre of the box, and is long enough to reach the corners. */
function paintGradient(
  { direction, colorStops }: Gradient,
  props: Props,
  { width, height }: Size,
  id: string,
): string {
  const value = direction?.value ?? 180;
  const angle = ((typeof value === 'number' ? value : (DIRECTIONS[value] ?? 180)) * Math.PI) / 180;
  const [sine, cosine] = [Math.sin(angle), Math.cos(angle)];
  const halfLength = (Math.abs(width * sine) + Math.abs(height * cosine)) / 2;
  const [centerX, centerY] = [width / 2, height / 2];
  const ends = {
    x1: centerX - sine * halfLength,
    y1: centerY + cosine * halfLength,
    x2: centerX + sine * halfLength,
    y2: centerY - cosine * halfLength,
  };
  const stops = colorStops.map(({ color, position }, index) =>
    tag('stop', { offset: position ?? index / (colorStops.length - 1), 'stop-color': toSvgColor(color) }),
  );
  const gradient = tag('linearGradient', { id, gradientUnits: 'userSpaceOnUse', ...ends }, ...stops);
  return gradient + tag('path', { d: getOutlinePath(props, { width, height }), fill: `url(#${id})` });
}

/** Paints the border of a view. If its sides differ, each is a bar of its own, without round corners. */
function paintBorder(props: Props, size: Size): string {
  const widths = SIDES.map((side) => Number(props[`border${side}Width`] ?? props.borderWidth ?? 0));
  const colors = SIDES.map((side) =>
    toSvgColor(props[`border${side}Color`] ?? props.borderColor ?? 0xff000000),
  );
  const [width] = widths as [number];
  const dashes = props.borderStyle === 'dashed' ? `${3 * width}` : undefined;
  const areSidesEqual = new Set(widths).size === 1 && new Set(colors).size === 1;
  if (width > 0 && areSidesEqual)
    return tag('path', {
      d: getOutlinePath(props, size, -width / 2),
      fill: 'none',
      stroke: colors[0],
      'stroke-width': width,
      'stroke-dasharray': dashes,
    });
  const [top, right, bottom, left] = widths as [number, number, number, number];
  const bars = [
    { x: 0, y: 0, width: size.width, height: top },
    { x: size.width - right, y: 0, width: right, height: size.height },
    { x: 0, y: size.height - bottom, width: size.width, height: bottom },
    { x: 0, y: 0, width: left, height: size.height },
  ];
  return bars
    .map((bar, index) => (widths[index]! > 0 ? tag('rect', { ...bar, fill: colors[index] }) : ''))
    .join('');
}

/**
 * Paints what every view can have: shadows, a background and a border. The names of SVG filters and gradients begin with `id`,
 * which must be different for each view.
 */
export function paintBox(props: Props, size: Size, system: System, id: string): string {
  const shadows = getShadows(props, system);
  const gradients = (props.experimental_backgroundImage ?? props.backgroundImage ?? []) as Gradient[];
  // The app uses inner shadows only as borders, so paint them as such.
  const innerBorders = shadows.filter(({ inset, spreadDistance }) => inset && spreadDistance);
  return [
    ...shadows
      .filter(({ inset }) => !inset)
      .map((each, index) => paintShadow(each, props, size, `${id}s${index}`)),
    props.backgroundColor
      ? tag('path', { d: getOutlinePath(props, size), fill: toSvgColor(props.backgroundColor) })
      : '',
    ...gradients.map((each, index) => paintGradient(each, props, size, `${id}g${index}`)),
    ...innerBorders.map(({ spreadDistance, color }) =>
      paintBorder({ ...props, borderWidth: spreadDistance, borderColor: color }, size),
    ),
    paintBorder(props, size),
  ].join('');
}
