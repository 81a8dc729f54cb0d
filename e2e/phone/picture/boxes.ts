import { colorOf, tag } from './svg';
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

/** The outline of a box with its round corners, or of one that is larger or smaller by `by`. */
export function outlineOf(props: Props, { width, height }: Size, by = 0): string {
  const [right, bottom] = [Math.max(width + by, -by), Math.max(height + by, -by)];
  const most = Math.min(width, height) / 2;
  const [a, b, c, d] = CORNERS.map((corner) => {
    const radius = props[`border${corner}Radius`] ?? props.borderRadius ?? 0;
    const length = String(radius).endsWith('%') ? (parseFloat(String(radius)) / 50) * most : Number(radius);
    return length > 0 ? Math.max(Math.min(length, most) + by, 0) : 0;
  }) as [number, number, number, number];
  const arc = (radius: number, x: number, y: number) => `A${radius} ${radius} 0 0 1 ${x} ${y}`;
  const top = `M${a - by} ${-by}H${right - b}${arc(b, right, b - by)}`;
  return `${top}V${bottom - c}${arc(c, right - c, bottom)}H${d - by}${arc(d, -by, bottom - d)}V${a - by}${arc(a, a - by, -by)}Z`;
}

function shadowsOf(props: Props, system: System): Shadow[] {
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
  const d = outlineOf(props, size, spreadDistance);
  return (
    filter +
    tag('path', { d, transform, fill: colorOf(color), filter: blurRadius ? `url(#${id})` : undefined })
  );
}

function paintGradient(
  { direction, colorStops }: Gradient,
  props: Props,
  { width, height }: Size,
  id: string,
): string {
  const value = direction?.value ?? 180;
  const angle = ((typeof value === 'number' ? value : (DIRECTIONS[value] ?? 180)) * Math.PI) / 180;
  const [sine, cosine] = [Math.sin(angle), Math.cos(angle)];
  const half = (Math.abs(width * sine) + Math.abs(height * cosine)) / 2;
  const [x, y] = [width / 2, height / 2];
  const ends = { x1: x - sine * half, y1: y + cosine * half, x2: x + sine * half, y2: y - cosine * half };
  const stops = colorStops.map(({ color, position }, index) =>
    tag('stop', { offset: position ?? index / (colorStops.length - 1), 'stop-color': colorOf(color) }),
  );
  const gradient = tag('linearGradient', { id, gradientUnits: 'userSpaceOnUse', ...ends }, ...stops);
  return gradient + tag('path', { d: outlineOf(props, { width, height }), fill: `url(#${id})` });
}

function paintBorder(props: Props, size: Size): string {
  const widths = SIDES.map((side) => Number(props[`border${side}Width`] ?? props.borderWidth ?? 0));
  const colors = SIDES.map((side) => colorOf(props[`border${side}Color`] ?? props.borderColor ?? 0xff000000));
  const [width] = widths as [number];
  const dashes = props.borderStyle === 'dashed' ? `${3 * width}` : undefined;
  if (width > 0 && new Set(widths).size === 1 && new Set(colors).size === 1)
    return tag('path', {
      d: outlineOf(props, size, -width / 2),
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

/** What every view can have: shadows, a background and a border. `id` is the view's own. */
export function paintBox(props: Props, size: Size, system: System, id: string): string {
  const shadows = shadowsOf(props, system);
  const gradients = (props.experimental_backgroundImage ?? props.backgroundImage ?? []) as Gradient[];
  // A shadow inside that is not blurred serves as an edge.
  const edges = shadows.filter(({ inset, spreadDistance }) => inset && spreadDistance);
  return [
    ...shadows
      .filter(({ inset }) => !inset)
      .map((each, index) => paintShadow(each, props, size, `${id}s${index}`)),
    props.backgroundColor
      ? tag('path', { d: outlineOf(props, size), fill: colorOf(props.backgroundColor) })
      : '',
    ...gradients.map((each, index) => paintGradient(each, props, size, `${id}g${index}`)),
    ...edges.map(({ spreadDistance, color }) =>
      paintBorder({ ...props, borderWidth: spreadDistance, borderColor: color }, size),
    ),
    paintBorder(props, size),
  ].join('');
}
