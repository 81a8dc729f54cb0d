import { View, type ViewStyle } from 'react-native';

import { Colors } from '@/core/theme';

type Props = { heightType?: number } & ViewStyle;

/** A grey line across the screen, `heightType` points high. All other props are styles of the line. */
export function GreyDivider({ heightType = 1, ...style }: Props) {
  return <View style={[{ height: heightType, backgroundColor: Colors.base.grey100 }, style]} />;
}
