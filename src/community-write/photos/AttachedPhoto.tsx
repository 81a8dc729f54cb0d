import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import type { PictureProps } from '@/platform/picture';
import type { ImageEntry } from '@/posts/mixedContent';
import { CachedImage } from '@/ui/pictures/images';
import { isUploading } from '@/ui/pictures/upload';
import { UploadingOverlay } from '@/ui/pictures/UploadingOverlay';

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
      {isUploading(image) && <UploadingOverlay />}
    </View>
  );
}
