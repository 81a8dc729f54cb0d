import { readFileSync } from 'node:fs';

import { getSvgContent, getSvgSize } from './draw';
import { applyWeather } from './weather';

/** The names of the drawings in `art/cars`, by body style. */
export const BODY_OF_STYLE: Record<string, string> = {
  경차: 'compact',
  세단: 'sedan',
  SUV: 'suv',
  왜건: 'wagon',
  해치백: 'hatchback',
  미니밴: 'minivan',
  화물밴: 'cargovan',
  트럭: 'truck',
  픽업: 'pickup',
  쿠페: 'coupe',
  컨버터블: 'convertible',
};

type Scene = { backdrop: string; ground: number; carWidth: number };

/** The backdrops of photos. `ground` is the y coordinate of the car's tyres, `carWidth` the width of the longest car. */
export const SCENES: Record<string, Scene | undefined> = {
  studio: { backdrop: 'studio', ground: 690, carWidth: 900 },
  showroom: { backdrop: 'showroom', ground: 700, carWidth: 880 },
  dusk: { backdrop: 'street', ground: 700, carWidth: 900 },
  coast: { backdrop: 'coast', ground: 706, carWidth: 900 },
  mountain: { backdrop: 'mountain', ground: 706, carWidth: 900 },
  parking: { backdrop: 'parking', ground: 704, carWidth: 880 },
};
const LONGEST_CAR = 1050;

const readCarDrawing = (name: string) => readFileSync(`art/cars/${name}.svg`, 'utf8');

const mixColors = (color: number[], other: number[], share: number) =>
  color.map((part, index) => part + (other[index]! - part) * share);

const toHexColor = (color: number[]) =>
  `#${color.map((part) => Math.round(part).toString(16).padStart(2, '0')).join('')}`;

/**
 * Paints a drawing in the colour `hex`. This replaces the three placeholder colours of the drawing: one for the paint,
 * one for its shadows, and one for its highlights.
 */
function paintDrawing(svg: string, hex: string): string {
  // White becomes a little darker and black a little lighter. Otherwise their highlights or shadows would be invisible.
  const color = [0, 2, 4].map((at) => Math.min(0xec, Math.max(0x1b, parseInt(hex.slice(at, at + 2), 16))));
  const brightness = (Math.max(...color) + Math.min(...color)) / 2 / 255;
  const shade = mixColors(color, [0x10, 0x16, 0x1f], 0.54 - 0.26 * brightness);
  const light = mixColors(color, [255, 255, 255], 0.3 + 0.4 * brightness);
  return svg
    .replaceAll('#c0ffe1', toHexColor(color))
    .replaceAll('#c0ffe2', toHexColor(shade))
    .replaceAll('#c0ffe3', toHexColor(light));
}

const removeShadow = (svg: string) => svg.replace(/<g id="[\w-]+-shadow">.*?<\/g>/s, '');

/** Places a car in another drawing: `x` is the middle of the car, and `ground` the y coordinate of its tyres. */
function drawCarAt(car: string, x: number, ground: number, width: number): string {
  const [ownWidth, ownHeight] = getSvgSize(car);
  const height = (width * ownHeight) / ownWidth;
  return `<svg x="${x - width / 2}" y="${ground - height}" width="${width}" height="${height}" viewBox="0 0 ${ownWidth} ${ownHeight}">${getSvgContent(car)}</svg>`;
}

/** A car without a backdrop. A cropped picture has no margins; other pictures have the same size for all cars. */
export function drawCar(body: string, hex: string, view: 'side' | 'front', isCropped: boolean): string {
  const car = paintDrawing(readCarDrawing(`${body}-${view}`), hex);
  if (isCropped) return removeShadow(car);
  const [width, height] = getSvgSize(car);
  const isSide = view === 'side';
  // Small cars are drawn smaller, but the difference is less than in reality, because lists show the cars side by side.
  const drawnWidth = isSide ? 960 * Math.sqrt(width / LONGEST_CAR) : (400 * width) / height;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1000 600">${drawCarAt(car, 500, 490, drawnWidth)}</svg>`;
}

/** Draws a car from the side in its real proportions. All cars of a body style share one drawing, which is stretched. */
export function drawSideToScale(body: string, hex: string, length: number, height: number): string {
  const car = drawCar(body, hex, 'side', true);
  const [ownWidth, ownHeight] = getSvgSize(car);
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${length} ${height}"><g transform="scale(${length / ownWidth} ${height / ownHeight})">${getSvgContent(car)}</g></svg>`;
}

/** The pictures of a car's interior. All cars share them, but the seats have different colours. */
export const INTERIORS = ['dashboard', 'seats', 'boot'];

export const drawInterior = (view: string, hex: string) =>
  paintDrawing(readCarDrawing(`interior-${view}`), hex);

/** A "photo": a backdrop with a car, or without one if there is no `body`. The name can contain a weather: "coast-rain". */
export function drawScene(name: string, body?: string, hex = ''): string {
  const [scene = '', weather] = name.split('-');
  const { backdrop, ground, carWidth } = SCENES[scene]!;
  const background = applyWeather(readCarDrawing(`backdrop-${backdrop}`), weather);
  if (!body) return removeShadow(background);
  const car = paintDrawing(readCarDrawing(`${body}-side`), hex);
  const [width] = getSvgSize(car);
  const drawnWidth = carWidth * Math.sqrt(width / LONGEST_CAR);
  const standingCar = drawCarAt(car, 600, ground, drawnWidth);
  // The car is drawn a second time as its reflection on the ground. Its ids are changed, because each id can be used only
  // once in an SVG file.
  const mirrored = drawCarAt(removeShadow(car), 600, ground, drawnWidth).replaceAll(
    `${body}-side-`,
    'mirrored-',
  );
  return background
    .replace('<!-- reflection -->', `<g transform="translate(0 ${2 * ground}) scale(1 -1)">${mirrored}</g>`)
    .replace('<!-- car -->', standingCar);
}
