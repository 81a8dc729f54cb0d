import type { Props } from '../fakes/views';

export type Point = { x: number; y: number };
export type Size = { width: number; height: number };
export type Frame = Point & Size;

/** A transform in the plane, in the order of SVG's `matrix(a b c d e f)`. */
export type Matrix = readonly [a: number, b: number, c: number, d: number, e: number, f: number];

export const IDENTITY: Matrix = [1, 0, 0, 1, 0, 0];
export const move = (x: number, y: number): Matrix => [1, 0, 0, 1, x, y];

/** Combines several transforms into one. As in a style, the last one is applied first. */
export const combineTransforms = (...matrices: Matrix[]): Matrix =>
  matrices.reduce(([a, b, c, d, e, f], [g, h, i, j, k, l]) => [
    a * g + c * h,
    b * g + d * h,
    a * i + c * j,
    b * i + d * j,
    a * k + c * l + e,
    b * k + d * l + f,
  ]);

export const transformPoint = ([a, b, c, d, e, f]: Matrix, { x, y }: Point): Point => ({
  x: a * x + c * y + e,
  y: b * x + d * y + f,
});

/** Returns the transform that undoes this one. Returns undefined if the transform scales everything down to nothing. */
export function invertTransform([a, b, c, d, e, f]: Matrix): Matrix | undefined {
  const determinant = a * d - b * c;
  if (determinant === 0) return undefined;
  return [
    d / determinant,
    -b / determinant,
    -c / determinant,
    a / determinant,
    (c * f - d * e) / determinant,
    (b * e - a * f) / determinant,
  ];
}

/** Transforms a box, and returns the smallest upright box around the result. */
export function getTransformedBounds(matrix: Matrix, { width, height }: Size): Frame {
  const corners = [0, width].flatMap((x) => [0, height].map((y) => transformPoint(matrix, { x, y })));
  const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)];
  const [x, y] = [Math.min(...xs), Math.min(...ys)];
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
}

/** Returns the area that belongs to both boxes. If there is none, its width or height is 0. */
export function intersectFrames(a: Frame, b: Frame): Frame {
  const [x, y] = [Math.max(a.x, b.x), Math.max(a.y, b.y)];
  const [right, bottom] = [Math.min(a.x + a.width, b.x + b.width), Math.min(a.y + a.height, b.y + b.height)];
  return { x, y, width: Math.max(right - x, 0), height: Math.max(bottom - y, 0) };
}

/** Converts a length like 12 or "50%" to points. `whole` is the length that stands for 100 %. */
const lengthOf = (value: unknown, whole: number) =>
  typeof value === 'string' && value.endsWith('%') ? (parseFloat(value) * whole) / 100 : Number(value);

/** Converts an angle like "90deg" or "1rad" to radians. */
const angleOf = (value: unknown) =>
  parseFloat(String(value)) * (String(value).endsWith('deg') ? Math.PI / 180 : 1);

/** Converts one entry of a style's `transform`, such as `{ scale: 2 }`. Ignores those that the app doesn't use. */
function createTransformStep(name: string, value: unknown, { width, height }: Frame): Matrix {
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

/** Returns the transform in a view's style. It is relative to the centre of the view, unless the style says otherwise. */
export function getStyleTransform({ transform, transformOrigin }: Props, frame: Frame): Matrix {
  if (!Array.isArray(transform) || transform.length === 0) return IDENTITY;
  const [x, y] = Array.isArray(transformOrigin) ? transformOrigin : ['50%', '50%'];
  const origin = { x: lengthOf(x, frame.width), y: lengthOf(y, frame.height) };
  const steps = (transform as object[])
    .flatMap(Object.entries)
    .map(([name, value]) => createTransformStep(name, value, frame));
  return combineTransforms(move(origin.x, origin.y), ...steps, move(-origin.x, -origin.y));
}
