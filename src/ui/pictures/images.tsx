import { useState } from 'react';
import { StyleSheet, View, type ImageStyle, type StyleProp } from 'react-native';

import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { Picture, type PictureProps } from '@/platform/picture';
import { SkeletonImage } from '@/ui/layout/Placeholders';

/** The usual component for pictures. `PlaceholderImage` also shows a placeholder while the picture loads. */
export { Picture as CachedImage };

type PlaceholderImageProps = Omit<PictureProps, 'onLoadStart' | 'onLoadEnd'> & {
  /** The size of the placeholder, and of the space that the picture gets. */
  thumbnail?: { width: number; height: number };
};

/** A picture. Until it has loaded or failed to load, a grey placeholder with the logo covers it. */
export function PlaceholderImage({ thumbnail = { width: 0, height: 0 }, ...rest }: PlaceholderImageProps) {
  const [hasFinished, setHasFinished] = useState(false);
  const { width, height } = thumbnail;
  return (
    <View style={{ width, height }}>
      <Picture {...rest} onLoadStart={() => setHasFinished(false)} onLoadEnd={() => setHasFinished(true)} />
      {!hasFinished && width > 0 && <SkeletonImage width={width} height={height} style={styles.cover} />}
    </View>
  );
}

type RemoteIconProps = { name: string; size?: number; style?: StyleProp<ImageStyle> };

/** Shows an icon from the image server. For the icons that are part of the app, use `Icon`. */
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
