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

/** A photo of the post. During the upload, it shows the file on the device. */
export function AttachedPhoto({ image, style, onLoadEnd, ...rest }: Props) {
  const [loadedPath, setLoadedPath] = useState(image.imagePath);
  // After the upload, `image` has the address of the photo on the server. The local file stays visible until the photo
  // from the server has loaded.
  const visiblePaths = new Set([loadedPath, image.imagePath]);

  function handleLoadEnd(uri: string): void {
    setLoadedPath(uri);
    onLoadEnd?.();
  }

  return (
    <View style={style}>
      {[...visiblePaths].map((uri) => (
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
