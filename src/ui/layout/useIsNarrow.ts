import type { ImageStyle, ViewStyle } from 'react-native';

import { useScreenSize } from './useScreenSize';

// A user can enlarge a page in the browser, for example to 200 %. The page then has less room than on any phone. These
// hooks and styles adapt the layout, so that no text is cut off.

/** The width of the narrowest phone, in points. */
export const NARROWEST_PHONE = 320;

/** True if the page is narrower than any phone, because the user has enlarged it. */
export const useIsNarrow = (): boolean => useScreenSize().width < NARROWEST_PHONE;

/** Returns how many columns a grid of buttons has: the usual number, or two on an enlarged page. */
export const useColumnCount = (usual: number): number => (useIsNarrow() ? 2 : usual);

/** The style for a row on an enlarged page. Places the parts of the row below each other. */
export const stacked: ViewStyle = {
  height: 'auto',
  flexDirection: 'column',
  alignItems: 'flex-start',
  rowGap: 8,
};

/** The style for a row on an enlarged page. Parts that don't fit beside the others move to the next line. */
export const wrapped: ViewStyle = { height: 'auto', flexWrap: 'wrap', alignContent: 'center', rowGap: 4 };

/** The style for a text in a `wrapped` row. The text gets its natural width, and not only the space that is left. */
export const autoWidth: ViewStyle = { flexBasis: 'auto' };

/** The style for a row that normally has a fixed height. On an enlarged page, the row is as high as its text needs. */
export const autoHeight: ViewStyle = { height: 'auto', paddingVertical: 10 };

/**
 * Returns the value for `numberOfLines`. An enlarged page has few words in a line, so it always shows the whole text.
 */
export const useMaxLines = (usual: number): number | undefined => (useIsNarrow() ? undefined : usual);

/** The style for a drawing with a fixed size. On an enlarged page, it shrinks the drawing until it fits. */
export function useShrinkToFit(): (ViewStyle & ImageStyle) | undefined {
  const { width } = useScreenSize();
  return width < NARROWEST_PHONE ? ({ zoom: width / NARROWEST_PHONE } as object) : undefined;
}
