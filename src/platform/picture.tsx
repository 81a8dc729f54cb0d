import { useEffect, useRef, useState } from 'react';
import { Image, type ImageInstance, type ImageStyle, type StyleProp } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

import { onceNearViewport } from './nearViewport';

export type PictureProps = {
  /** An address, or a picture that ships with the app. */
  source: { uri?: string } | number;
  style?: StyleProp<ImageStyle>;
  resizeMode?: 'contain' | 'cover' | 'stretch';
  /** Renders every pixel that is not transparent in this colour. */
  tintColor?: string;
  onLoadStart?: () => void;
  /** Loading is over, whether it succeeded or failed. */
  onLoadEnd?: () => void;
  onError?: () => void;
  /** Without one the picture is decoration and screen readers pass over it. */
  accessibilityLabel?: string;
  testID?: string;
};

/** Addresses that the browser has been sent to already: there is nothing to save by waiting. */
const fetched = new Set<string>();

/**
 * The picture view. Phones keep remote pictures in a cache of the app's own, browsers in theirs. In a browser a
 * remote picture takes its room at once, but is fetched only when it comes near the screen.
 */
export function Picture({ source, ...rest }: PictureProps) {
  const uri = typeof source === 'object' ? source.uri : undefined;
  // A local file is shown at once, and so is the upload that takes its place.
  const [wasNear, setWasNear] = useState(() => !!uri && (fetched.has(uri) || !uri.startsWith('http')));
  const isWaiting = isWeb && !wasNear && uri?.startsWith('http');
  const view = useRef<ImageInstance>(null);
  useEffect(() => {
    if (!isWaiting || !uri) return undefined;
    return onceNearViewport(view.current as unknown as Element, () => {
      fetched.add(uri);
      setWasNear(true);
    });
  }, [isWaiting, uri]);
  return <Image {...rest} ref={view} source={isWaiting ? undefined : source} />;
}

/** The natural size of a picture. */
export const readPictureSize = (uri: string): Promise<[width: number, height: number]> =>
  new Promise((resolve, reject) => {
    Image.getSize(uri, (width, height) => resolve([width, height]), reject);
  });
