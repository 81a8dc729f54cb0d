import { Image } from 'expo-image';
import { createElement } from 'react';

import type { PictureProps } from './picture';

export type { PictureProps };

/** The recycling key keeps a reused list row from showing the picture of the row before. */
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

/** Asks the cache that the picture is shown from, so that it is fetched once. */
export async function readPictureSize(uri: string): Promise<[width: number, height: number]> {
  const { width, height } = await Image.loadAsync(uri);
  return [width, height];
}
