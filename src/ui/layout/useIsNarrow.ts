import type { ImageStyle, ViewStyle } from 'react-native';

import { useScreenSize } from './useScreenSize';

export const NARROWEST_PHONE = 320;

/** Only a page that its reader has enlarged is narrower than any phone. What stands side by side then stacks up. */
export const useIsNarrow = (): boolean => useScreenSize().width < NARROWEST_PHONE;

/** How many buttons stand in a row of a grid. Next to more than one other, an enlarged page would break their names. */
export const useColumnCount = (usual: number): number => (useIsNarrow() ? 2 : usual);

/** For a row on an enlarged page: its parts one below the other. */
export const stacked: ViewStyle = {
  height: 'auto',
  flexDirection: 'column',
  alignItems: 'flex-start',
  rowGap: 8,
};

/** For a row on an enlarged page: what has no room beside the rest takes the next line. */
export const wrapped: ViewStyle = { height: 'auto', flexWrap: 'wrap', alignContent: 'center', rowGap: 4 };

/** For the part of a wrapped row that otherwise takes what the rest leaves: as wide as its text. */
export const autoWidth: ViewStyle = { flexBasis: 'auto' };

/** For a row of a fixed height on an enlarged page: as high as its lines need. */
export const autoHeight: ViewStyle = { height: 'auto', paddingVertical: 10 };

/** For a text that is cut off after so many lines: an enlarged page, with few words in a line, shows all of it. */
export const useMaxLines = (usual: number): number | undefined => (useIsNarrow() ? undefined : usual);

/** For drawings of a fixed size: an enlarged page shows them as the narrowest phone would, shrunk to fit. */
export function useShrinkToFit(): (ViewStyle & ImageStyle) | undefined {
  const { width } = useScreenSize();
  return width < NARROWEST_PHONE ? ({ zoom: width / NARROWEST_PHONE } as object) : undefined;
}
