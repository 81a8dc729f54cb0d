import type { TextStyle } from 'react-native';

/** The colours of the app. `red_kavrin` is its accent colour. */
export const Colors = {
  base: {
    transparent: 'rgba(0,0,0,0)',
    white: '#ffffff',
    grey100: '#f7f7f7',
    grey150: '#f2f2f2',
    grey200: '#efefef',
    grey250: '#e8e8e8',
    grey300: '#e0e0e0',
    grey350: '#c7c7c7',
    grey400: '#aeaeae',
    grey500: '#959595',
    grey600: '#7c7c7c',
    grey700: '#646464',
    grey800: '#4a4a4a',
    grey900: '#232323',
    black: '#181818',
  },
  primary: {
    red_kavrin: '#ef3333',
    yellow_reward: '#ffd516',
    yellow_owner: '#e59f00',
    mint_realowner: '#29c5bb',
    blue_kavrin: '#1d8ae4',
    green_kavrin: '#38c52f',
  },
  yellow: {
    yellow_10: '#fcf5b3',
    yellow_20: '#fff385',
    yellow_30: '#ffe817',
    yellow_40_review: '#f0a22e',
  },
  mint: {
    mint_10: '#99e5d3',
    mint_20: '#0a8f61',
    mint_30: '#3aac87',
    mint_40: '#077a52',
  },
  blue: {
    blue_10: '#9cd6fa',
    blue_20: '#5db0ef',
    blue_30: '#1d8ae4',
    blue_40: '#265cd5',
  },
  red: {
    red_10: '#ffafaa',
    red_20: '#ff7970',
    red_30: '#e5403a',
    red_40: '#bc1b17',
  },
  ads: {
    green: '#00854A',
  },
} as const;

/** A second set of colours, for the screens that use a theme. Some greys differ from those in `Colors`. */
export const colorTheme = {
  primary: '#ef3333',
  secondary: '#181818',
  base: {
    white: '#fff',
    grey050: '#FAFAFA',
    grey100: '#f7f7f7',
    grey200: '#efefef',
    grey250: '#eaeaea',
    grey300: '#e0e0e0',
    grey400: '#aeaeae',
    grey500: '#959595',
    grey600: '#7c7c7c',
    grey700: '#646464',
    grey800: '#4a4a4a',
    grey900: '#232323',
    black: '#181818',
  },
  extendedRed: {
    red100: '#fef5f5',
    red200: '#fde0e0',
    red300: '#fde0e0',
    red400: '#ef3333',
    red500: '#ab1212',
    red600: '#670000',
  },
  extendedBlue: {
    blue100: '#edf7ff',
    blue200: '#bbe3ff',
    blue300: '#79c7ff',
    blue400: '#0e99fc',
    blue500: '#0064aa',
    blue600: '#003459',
  },
  extendedGreen: {
    green100: '#efffee',
    green200: '#c7f9c4',
    green300: '#80ea7a',
    green400: '#38c52f',
    green500: '#15860d',
    green600: '#094605',
  },
  extendedOrange: {
    orange100: '#fff5eb',
    orange200: '#ffe1c6',
    orange300: '#ffb168',
    orange400: '#ff7a00',
    orange500: '#a04d00',
    orange600: '#582a00',
  },
} as const;

export const FontSize = { small: 12, regular: 14, large: 18 } as const;
export const MetricsSizes = { tiny: 5, small: 10, regular: 15, large: 30 } as const;

export const FontFamily = {
  bold: 'SpoqaHanSansNeo-Bold',
  medium: 'SpoqaHanSansNeo-Medium',
  regular: 'SpoqaHanSansNeo-Regular',
} as const;

/** Creates the style of a text in the app's font. */
export function makeFontStyle(
  weight?: string,
  size?: number,
  color?: string,
  lineHeight = 0,
  /** Ignored if there is no `lineHeight`. */
  fontWeight?: string | number,
): TextStyle {
  const family = weight === 'bold' || weight === 'medium' ? FontFamily[weight] : FontFamily.regular;
  const style: TextStyle = {
    fontFamily: family,
    fontSize: size || FontSize.small,
    color: color ?? Colors.base.black,
  };
  if (!(lineHeight > 0)) return style;
  return { ...style, lineHeight, fontWeight: String(fontWeight ?? 'normal') as TextStyle['fontWeight'] };
}
