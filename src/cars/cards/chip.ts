import type { ViewStyle } from 'react-native';

export const LIGHT_RED = 'rgba(239, 51, 51, 0.1)';

/** The style of the small labels on a card: the rating, the sale state and the hash tags. */
export const chipStyle: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'center',
  alignSelf: 'flex-start',
  minWidth: 24,
  height: 16,
  paddingHorizontal: 4,
  borderRadius: 2,
};
