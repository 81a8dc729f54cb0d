import { View, type ViewStyle } from 'react-native';

import { Colors } from '@/core/theme';

type Props = { heightType?: number } & ViewStyle;

/** A full-width grey bar that separates blocks. Every other input is a style of the bar. */
export function GreyDivider({ heightType = 1, ...style }: Props) {
  return <View style={[{ height: heightType, backgroundColor: Colors.base.grey100 }, style]} />;
}
