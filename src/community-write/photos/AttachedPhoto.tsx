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

/** A photo of the post. While it uploads, an overlay covers it. */
export function AttachedPhoto({ image, style, onLoadEnd, ...rest }: Props) {
  // After the upload, `image` contains the address on the server. Until the photo has loaded from there, the file on
  // the device stays visible behind it.
  const [loadedPath, setLoadedPath] = useState(image.imagePath);

  function handleLoadEnd(uri: string): void {
    setLoadedPath(uri);
    onLoadEnd?.();
  }

  return (
    <View style={style}>
      {[...new Set([loadedPath, image.imagePath])].map((uri) => (
        <CachedImage
          {...rest}
          key={uri}
          source={{ uri }}
          style={StyleSheet.absoluteFill}
          onLoadEnd={() => handleLoadEnd(uri)}
        />
      ))}
      {isUploading(image) && <UploadingOverlay />}
    </View>
  );
}
