import { Image } from 'expo-image';
import { createElement } from 'react';

import type { PictureProps } from './picture';

export type { PictureProps };

/**
 * Shows a picture. A list may reuse the same view for a picture in another row. Then `recyclingKey` removes the
 * previous picture at once, before the next picture has loaded.
 */
export function Picture({ source, resizeMode = 'cover', accessibilityLabel, ...rest }: PictureProps) {
  return createElement(Image, {
    ...rest,
    source,
    accessibilityLabel,
    accessible: Boolean(accessibilityLabel),
    contentFit: resizeMode === 'stretch' ? 'fill' : resizeMode,
    cachePolicy: 'memory-disk',
    recyclingKey: typeof source === 'number' ? String(source) : source.uri,
  });
}

/** Loads the picture through the same cache as `Picture`, so that it is downloaded only once. */
export async function readPictureSize(uri: string): Promise<[width: number, height: number]> {
  const { width, height } = await Image.loadAsync(uri);
  return [width, height];
}
