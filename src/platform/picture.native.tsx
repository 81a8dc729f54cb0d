import { Image } from 'expo-image';
import { createElement } from 'react';

import type { PictureProps } from './picture';

export type { PictureProps };

/** A list may reuse this view for another row. `recyclingKey` then removes the previous picture at once. */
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
