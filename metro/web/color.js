import { processColor } from 'react-native';

/** Replaces the package "color" with the few operations that the navigators use. */
export default function Color(value) {
  const packed = processColor(value) ?? 0;
  const channels = [16, 8, 0].map((shift) => (packed >>> shift) & 255);
  return create(channels, (packed >>> 24) / 255);
}

function create(channels, opacity) {
  const [red, green, blue] = channels;
  const text = () => `rgba(${channels.map(Math.round).join(', ')}, ${Number(opacity.toFixed(3))})`;
  const isDark = () => (red * 2126 + green * 7152 + blue * 722) / 10000 < 128;
  const color = {
    alpha: (next) => (next === undefined ? opacity : create(channels, next)),
    fade: (ratio) => create(channels, opacity * (1 - ratio)),
    darken: (ratio) =>
      create(
        channels.map((channel) => channel * (1 - ratio)),
        opacity,
      ),
    rgb: () => color,
    isDark,
    isLight: () => !isDark(),
    string: text,
    toString: text,
  };
  return color;
}
