import type { Props } from '../fakes/views';

export type Point = { x: number; y: number };
export type Size = { width: number; height: number };
export type Frame = Point & Size;

/** A transform in the plane, in the order of SVG's `matrix(a b c d e f)`. */
export type Matrix = readonly [a: number, b: number, c: number, d: number, e: number, f: number];

export const IDENTITY: Matrix = [1, 0, 0, 1, 0, 0];
export const move = (x: number, y: number): Matrix => [1, 0, 0, 1, x, y];

/** First the last, then those before it. */
export const combine = (...matrices: Matrix[]): Matrix =>
  matrices.reduce(([a, b, c, d, e, f], [g, h, i, j, k, l]) => [
    a * g + c * h,
    b * g + d * h,
    a * i + c * j,
    b * i + d * j,
    a * k + c * l + e,
    b * k + d * l + f,
  ]);

export const apply = ([a, b, c, d, e, f]: Matrix, { x, y }: Point): Point => ({
  x: a * x + c * y + e,
  y: b * x + d * y + f,
});

/** What has shrunk to nothing has no way back. */
export function invert([a, b, c, d, e, f]: Matrix): Matrix | undefined {
  const area = a * d - b * c;
  if (area === 0) return undefined;
  return [d / area, -b / area, -c / area, a / area, (c * f - d * e) / area, (b * e - a * f) / area];
}

/** The box around a transformed box. */
export function boundsOf(matrix: Matrix, { width, height }: Size): Frame {
  const corners = [0, width].flatMap((x) => [0, height].map((y) => apply(matrix, { x, y })));
  const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)];
  const [x, y] = [Math.min(...xs), Math.min(...ys)];
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
}

/** What two boxes have in common. */
export function intersect(a: Frame, b: Frame): Frame {
  const [x, y] = [Math.max(a.x, b.x), Math.max(a.y, b.y)];
  const [right, bottom] = [Math.min(a.x + a.width, b.x + b.width), Math.min(a.y + a.height, b.y + b.height)];
  return { x, y, width: Math.max(right - x, 0), height: Math.max(bottom - y, 0) };
}

const lengthOf = (value: unknown, whole: number) =>
  typeof value === 'string' && value.endsWith('%') ? (parseFloat(value) * whole) / 100 : Number(value);

const angleOf = (value: unknown) =>
  parseFloat(String(value)) * (String(value).endsWith('deg') ? Math.PI / 180 : 1);

function stepOf(name: string, value: unknown, { width, height }: Frame): Matrix {
  const number = Number(value);
  if (name === 'translateX') return move(lengthOf(value, width), 0);
  if (name === 'translateY') return move(0, lengthOf(value, height));
  if (name === 'scale') return [number, 0, 0, number, 0, 0];
  if (name === 'scaleX') return [number, 0, 0, 1, 0, 0];
  if (name === 'scaleY') return [1, 0, 0, number, 0, 0];
  if (name === 'rotate' || name === 'rotateZ') {
    const [sine, cosine] = [Math.sin(angleOf(value)), Math.cos(angleOf(value))];
    return [cosine, sine, -sine, cosine, 0, 0];
  }
  if (name === 'matrix') {
    const [a, b, , , c, d, , , , , , , e, f] = value as number[];
    return [a!, b!, c!, d!, e!, f!];
  }
  return IDENTITY;
}

/** The transform of a view's style, around the view's centre unless it names another origin. */
export function transformOf({ transform, transformOrigin }: Props, frame: Frame): Matrix {
  if (!Array.isArray(transform) || transform.length === 0) return IDENTITY;
  const [x, y] = Array.isArray(transformOrigin) ? transformOrigin : ['50%', '50%'];
  const origin = { x: lengthOf(x, frame.width), y: lengthOf(y, frame.height) };
  const steps = (transform as object[])
    .flatMap(Object.entries)
    .map(([name, value]) => stepOf(name, value, frame));
  return combine(move(origin.x, origin.y), ...steps, move(-origin.x, -origin.y));
}
