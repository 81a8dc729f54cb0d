import { View } from 'react-native';

import { Colors } from '@/core/theme';

type Props = { fillColor?: string; height?: number; marginBottom?: number };

export const SectionDivider = ({ fillColor = Colors.base.grey100, height = 8, marginBottom = 0 }: Props) => (
  <View style={{ width: '100%', height, marginBottom, backgroundColor: fillColor }} />
);
