import { toSvgColor, tag } from './svg';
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

/**
 * Converts a vector drawing of the app back to SVG. The app draws with react-native-svg, whose native views have almost the
 * same names and attributes as SVG elements.
 */
export function paintDrawing({ props: drawingProps, children }: View, size: Size): string {
  const { minX = 0, minY = 0, vbWidth, vbHeight, color } = drawingProps;

  /** Converts the value of `fill` or `stroke`. Type 2 stands for "currentColor", the colour of the whole drawing. */
  function convertBrush(brush: unknown): string | undefined {
    const { type, payload } = (brush ?? {}) as { type?: number; payload?: number };
    return type === 2 ? toSvgColor(color ?? 0xff000000) : toSvgColor(payload ?? brush);
  }

  function convertShape({ type, props, children: shapes }: View): string {
    // A shape has values for all of these attributes. `propList` names those that the app has set. SVG shapes inherit the
    // others from the shapes around them.
    const setAttributes = (props.propList ?? []) as string[];
    const ifSet = (name: string, value: unknown) =>
      setAttributes.includes(name) ? (value as string) : undefined;
    const geometry = GEOMETRY.map((name) => [name, (props[name] ?? undefined) as string | undefined]);
    const attributes = {
      ...Object.fromEntries(geometry),
      fill: ifSet('fill', convertBrush(props.fill)),
      stroke: ifSet('stroke', convertBrush(props.stroke)),
      'fill-rule': ifSet('fillRule', props.fillRule === 0 ? 'evenodd' : 'nonzero'),
      'stroke-width': props.strokeWidth as number | undefined,
      'stroke-linecap': CAPS[Number(props.strokeLinecap)],
      'stroke-linejoin': JOINS[Number(props.strokeLinejoin)],
      'stroke-dasharray': (props.strokeDasharray as string[] | undefined)?.join(' '),
      transform: props.matrix ? `matrix(${(props.matrix as number[]).join(' ')})` : undefined,
    };
    return TAGS[type] ? tag(TAGS[type]!, attributes, ...shapes.map(convertShape)) : '';
  }

  const viewBox = vbWidth ? [minX, minY, vbWidth, vbHeight].join(' ') : undefined;
  return tag('svg', { ...size, viewBox }, ...children.map(convertShape));
}
