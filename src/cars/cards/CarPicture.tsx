import { View, type DimensionValue } from 'react-native';

import { CachedImage } from '@/ui/pictures/images';

type Props = { uri?: string | null; width?: DimensionValue; height?: number };

/** The picture of a car, scaled to fit. Without a picture, this is an empty space of the same size. */
export function CarPicture({ uri, width = 100, height = 60 }: Props) {
  if (!uri) return <View style={{ width, height }} />;
  return <CachedImage source={{ uri }} resizeMode="contain" style={{ width, height }} />;
}
