import { useEffect, useRef, useState } from 'react';
import { Image, type ImageInstance, type ImageStyle, type StyleProp } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

import { onceNearViewport } from './nearViewport';

export type PictureProps = {
  /** The address of a picture, or the result of `require` for a picture that is part of the app. */
  source: { uri?: string } | number;
  style?: StyleProp<ImageStyle>;
  resizeMode?: 'contain' | 'cover' | 'stretch';
  /** Paints the whole picture in this colour, except for its transparent parts. */
  tintColor?: string;
  onLoadStart?: () => void;
  /** Called after the load, also if it has failed. */
  onLoadEnd?: () => void;
  onError?: () => void;
  /** Without a label the picture is decoration, and screen readers skip it. */
  accessibilityLabel?: string;
  testID?: string;
};

/** The addresses of the pictures that the browser has already downloaded. `Picture` shows them at once. */
const requestedUris = new Set<string>();

/**
 * Shows a picture. In a browser, a picture from a server is only downloaded when it comes near the window. Until then
 * its space stays empty.
 */
export function Picture({ source, ...rest }: PictureProps) {
  const uri = typeof source === 'object' ? source.uri : undefined;
  const isRemote = uri?.startsWith('http');
  // Once this is true, it stays true, even if `source` changes. So a picture doesn't disappear when the server's copy
  // replaces the local file after an upload.
  const [canLoad, setCanLoad] = useState(() => !!uri && (requestedUris.has(uri) || !isRemote));
  const isWaiting = isWeb && isRemote && !canLoad;
  const view = useRef<ImageInstance>(null);

  useEffect(() => {
    if (!isWaiting || !uri) return undefined;
    return onceNearViewport(view.current as unknown as Element, () => {
      requestedUris.add(uri);
      setCanLoad(true);
    });
  }, [isWaiting, uri]);

  return <Image {...rest} ref={view} source={isWaiting ? undefined : source} />;
}

/** Returns the original size of a picture, in pixels. */
export const readPictureSize = (uri: string): Promise<[width: number, height: number]> =>
  new Promise((resolve, reject) => {
    Image.getSize(uri, (width, height) => resolve([width, height]), reject);
  });
