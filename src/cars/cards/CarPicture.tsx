import { View, type DimensionValue } from 'react-native';

import { CachedImage } from '@/ui/pictures/images';

type Props = { uri?: string | null; width?: DimensionValue; height?: number };

/** A car, scaled to fit. Its place is kept while it loads, and where there is no picture. */
export function CarPicture({ uri, width = 100, height = 60 }: Props) {
  if (!uri) return <View style={{ width, height }} />;
  return <CachedImage source={{ uri }} resizeMode="contain" style={{ width, height }} />;
}
