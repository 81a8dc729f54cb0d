import { View } from 'react-native';

import { Colors } from '@/core/theme';

type Props = { fillColor?: string; height?: number; marginBottom?: number };

/** A grey band between two sections of a screen. With a height of 1 it is a line between two rows. */
export const SectionDivider = ({ fillColor = Colors.base.grey100, height = 8, marginBottom = 0 }: Props) => (
  <View style={{ width: '100%', height, marginBottom, backgroundColor: fillColor }} />
);
