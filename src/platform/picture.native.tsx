import { Image } from 'expo-image';
import { createElement } from 'react';

import type { PictureProps } from './picture';

export type { PictureProps };

/** Shows a picture. */
export function Picture({ source, resizeMode = 'cover', accessibilityLabel, ...rest }: PictureProps) {
  return createElement(Image, {
    ...rest,
    source,
    accessibilityLabel,
    accessible: Boolean(accessibilityLabel),
    contentFit: resizeMode === 'stretch' ? 'fill' : resizeMode,
    cachePolicy: 'memory-disk',
    // A list may reuse this view for another row. A new key removes the old picture before the new one has loaded.
    recyclingKey: typeof source === 'number' ? String(source) : source.uri,
  });
}

/** Loads the picture through the same cache as `Picture`, so that it is downloaded only once. */
export async function readPictureSize(uri: string): Promise<[width: number, height: number]> {
  const { width, height } = await Image.loadAsync(uri);
  return [width, height];
}
