import { useState } from 'react';
import { StyleSheet, View, type ImageStyle, type StyleProp } from 'react-native';

import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { Picture, type PictureProps } from '@/platform/picture';
import { SkeletonImage } from '@/ui/layout/Placeholders';

export { Picture as CachedImage };

type PlaceholderImageProps = Omit<PictureProps, 'onLoadStart' | 'onLoadEnd'> & {
  thumbnail?: { width: number; height: number };
};

/** A picture under a cover with the logo, until its loading is over. */
export function PlaceholderImage({ thumbnail = { width: 0, height: 0 }, ...rest }: PlaceholderImageProps) {
  const [isLoaded, setIsLoaded] = useState(false);
  const { width, height } = thumbnail;
  return (
    <View style={{ width, height }}>
      <Picture {...rest} onLoadStart={() => setIsLoaded(false)} onLoadEnd={() => setIsLoaded(true)} />
      {!isLoaded && width > 0 && <SkeletonImage width={width} height={height} style={styles.cover} />}
    </View>
  );
}

type RemoteIconProps = { name: string; size?: number; style?: StyleProp<ImageStyle> };

/** A pictogram of the image host. */
export function RemoteIcon({ name, size = 24, style }: RemoteIconProps) {
  return (
    <Picture
      source={{ uri: `${DEFAULT_IMAGE_URL}icons/${name}.png` }}
      resizeMode="contain"
      style={[{ width: size, height: size }, style]}
    />
  );
}

const styles = StyleSheet.create({
  cover: { position: 'absolute', top: 0, left: 0 },
});
