type Color = readonly [number, number, number];
type Weather = { tint: (color: Color) => readonly number[]; falling?: (index: number) => string };

const mixColors = (color: readonly number[], other: readonly number[], share: number) =>
  color.map((part, index) => part + (other[index]! - part) * share);

const isGrey = (color: Color) => Math.max(...color) - Math.min(...color) < 24;

/** Spreads snowflakes and raindrops at positions that look random, but are the same in every drawing. */
const getScatteredPosition = (index: number, length: number) =>
  (index * 7919 + (index * index * 104_729) / 97) % length;

/** How the weather or the time of day changes the colours of a backdrop, and what falls from the sky. */
const WEATHERS: Record<string, Weather | undefined> = {
  snow: {
    // Grey parts, such as the road, get less white than the others, so that they stay visible.
    tint: (color) => mixColors(color, [236, 241, 246], isGrey(color) ? 0.25 : 0.74),
    falling: (index) =>
      `<circle cx="${getScatteredPosition(index, 1200)}" cy="${getScatteredPosition(index + 31, 900)}" r="${2 + (index % 4)}" fill="#fff" opacity="0.85"/>`,
  },
  rain: {
    tint: (color) => mixColors(color, Array(3).fill((color[0] + color[1] + color[2]) / 3 - 26), 0.62),
    falling: (index) =>
      `<path d="M${getScatteredPosition(index, 1200)} ${getScatteredPosition(index + 31, 900)}l-7 34" stroke="#fff" stroke-width="1.6" opacity="0.4"/>`,
  },
  evening: { tint: (color) => mixColors(color, [150, 70, 62], isGrey(color) ? 0.2 : 0.44) },
};

export const WEATHER_NAMES = Object.keys(WEATHERS);

const toHexColor = (color: readonly number[]) =>
  `#${color
    .map((part) =>
      Math.round(Math.min(255, Math.max(0, part)))
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;

/** The drawing in this weather. Without the name of a weather the drawing doesn't change. */
export function applyWeather(svg: string, name = ''): string {
  const weather = WEATHERS[name];
  if (!weather) return svg;
  const tinted = svg.replace(/#[0-9a-f]{6}\b/gi, (hex) => {
    const value = parseInt(hex.slice(1), 16);
    return toHexColor(weather.tint([value >> 16, (value >> 8) & 255, value & 255]));
  });
  const falling = Array.from({ length: 160 }, (_, index) => weather.falling?.(index + 1) ?? '').join('');
  return tinted.replace(/<\/svg>\s*$/, `${falling}</svg>`);
}
