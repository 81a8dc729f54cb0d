import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import type { PictureProps } from '@/platform/picture';
import type { ImageEntry } from '@/posts/mixedContent';
import { LoadingRing } from '@/ui/overlays/LoadingRing';
import { CachedImage } from '@/ui/pictures/images';
import { isUploading } from '@/ui/pictures/upload';

type Props = Pick<PictureProps, 'resizeMode' | 'accessibilityLabel' | 'onLoadEnd'> & {
  image: ImageEntry;
  style?: StyleProp<ViewStyle>;
};

/** A photo of the post, with a sign on it from its pick until the server has it. */
export function AttachedPhoto({ image, style, onLoadEnd, ...rest }: Props) {
  // The picked file stays beneath the server's picture until that has loaded.
  const [loaded, setLoaded] = useState(image.imagePath);

  function finish(uri: string): void {
    setLoaded(uri);
    onLoadEnd?.();
  }

  return (
    <View style={style}>
      {[...new Set([loaded, image.imagePath])].map((uri) => (
        <CachedImage
          {...rest}
          key={uri}
          source={{ uri }}
          style={StyleSheet.absoluteFill}
          onLoadEnd={() => finish(uri)}
        />
      ))}
      {isUploading(image) && (
        <View style={styles.veil}>
          <View style={styles.disc}>
            <LoadingRing label="사진 올리는 중" isOnDark />
          </View>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: 'flex-end',
    justifyContent: 'flex-end',
    padding: 12,
    backgroundColor: '#ffffff66',
    pointerEvents: 'none',
  },
  disc: { padding: 6, borderRadius: 16, backgroundColor: '#18181880' },
});
