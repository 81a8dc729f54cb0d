import { colorOf, tag } from './svg';
import type { View } from '../fakes/views';
import type { Size } from '../layout/geometry';

const TAGS: Record<string, string> = {
  RNSVGGroup: 'g',
  RNSVGPath: 'path',
  RNSVGCircle: 'circle',
  RNSVGRect: 'rect',
  RNSVGLine: 'line',
  RNSVGEllipse: 'ellipse',
};
const GEOMETRY = 'd cx cy r rx ry x y x1 y1 x2 y2 width height opacity'.split(' ');
const CAPS = ['butt', 'round', 'square'];
const JOINS = ['miter', 'round', 'bevel'];

/** A vector drawing of the app: its views have nearly the names and the attributes of SVG. */
export function paintDrawing({ props, children }: View, size: Size): string {
  const { minX = 0, minY = 0, vbWidth, vbHeight, color } = props;

  function paint(brush: unknown): string | undefined {
    const { type, payload } = (brush ?? {}) as { type?: number; payload?: number };
    return type === 2 ? colorOf(color ?? 0xff000000) : colorOf(payload ?? brush);
  }

  function write(view: View): string {
    const own = view.props;
    const listed = (own.propList ?? []) as string[];
    const ifListed = (name: string, value: unknown) =>
      listed.includes(name) ? (value as string) : undefined;
    const attributes = {
      ...Object.fromEntries(GEOMETRY.map((name) => [name, (own[name] ?? undefined) as string | undefined])),
      fill: ifListed('fill', paint(own.fill)),
      stroke: ifListed('stroke', paint(own.stroke)),
      'fill-rule': ifListed('fillRule', own.fillRule === 0 ? 'evenodd' : 'nonzero'),
      'stroke-width': own.strokeWidth as number | undefined,
      'stroke-linecap': CAPS[Number(own.strokeLinecap)],
      'stroke-linejoin': JOINS[Number(own.strokeLinejoin)],
      'stroke-dasharray': (own.strokeDasharray as string[] | undefined)?.join(' '),
      transform: own.matrix ? `matrix(${(own.matrix as number[]).join(' ')})` : undefined,
    };
    return TAGS[view.type] ? tag(TAGS[view.type]!, attributes, ...view.children.map(write)) : '';
  }

  const viewBox = vbWidth ? [minX, minY, vbWidth, vbHeight].join(' ') : undefined;
  return tag('svg', { ...size, viewBox }, ...children.map(write));
}
