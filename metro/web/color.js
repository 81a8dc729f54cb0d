import { processColor } from 'react-native';

/** Replaces the package "color". It has only the operations that React Navigation uses. */
export default function Color(value) {
  // React Native returns a colour as one number, with eight bits each for opacity, red, green and blue.
  const argb = processColor(value) ?? 0;
  const channels = [16, 8, 0].map((shift) => (argb >>> shift) & 255);
  return createColor(channels, (argb >>> 24) / 255);
}

/** Returns a colour object with the methods of the package "color". `channels` are red, green and blue, up to 255. */
function createColor(channels, opacity) {
  const [red, green, blue] = channels;
  const toText = () => `rgba(${channels.map(Math.round).join(', ')}, ${Number(opacity.toFixed(3))})`;
  // The eye sees green as much brighter than blue.
  const isDark = () => (red * 2126 + green * 7152 + blue * 722) / 10000 < 128;
  const color = {
    /** Without an argument this returns the opacity, as in the package "color". */
    alpha: (newOpacity) => (newOpacity === undefined ? opacity : createColor(channels, newOpacity)),
    fade: (ratio) => createColor(channels, opacity * (1 - ratio)),
    darken: (ratio) =>
      createColor(
        channels.map((channel) => channel * (1 - ratio)),
        opacity,
      ),
    rgb: () => color,
    isDark,
    isLight: () => !isDark(),
    string: toText,
    toString: toText,
  };
  return color;
}
