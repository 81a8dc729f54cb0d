import { useEffect, useState } from 'react';
import { Animated } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useRetainedState } from '@/core/state/retainedState';
import { readPictureSize } from '@/platform/picture';
import { useScreenSize } from '@/ui/layout/useScreenSize';

type Size = [width: number, height: number];

/** Returns the natural size of a picture. Both values are undefined until the size is known. */
export function useImageSize(imagePath?: string): Size | [undefined, undefined] {
  const [size, setSize] = useRetainedState<Size | [undefined, undefined]>(`size of ${imagePath}`, [
    undefined,
    undefined,
  ]);
  useEffect(() => {
    if (!imagePath) return undefined;
    let isCurrent = true;
    readPictureSize(imagePath).then(
      (naturalSize) => {
        if (isCurrent) setSize(naturalSize);
      },
      () => undefined, // If the size can't be read, nothing changes.
    );
    return () => {
      isCurrent = false;
    };
  }, [imagePath, setSize]);
  return size;
}

/** Returns the size at which a picture is as wide as the screen minus `padding`. [0, 0] until the picture is loaded. */
export function useFittedImageSize(imagePath: string, padding = 0): Size {
  const [naturalWidth, naturalHeight] = useImageSize(imagePath);
  const width = useScreenSize().width - padding;
  return naturalWidth ? [width, (naturalHeight * width) / naturalWidth] : [0, 0];
}

/** Returns an opacity that is animated from 0 to 1 once `trigger` is truthy, and then stays at 1. */
export function useFadeIn(trigger: unknown, duration = 300): Animated.Value {
  const [opacity] = useState(() => new Animated.Value(0));
  const isShown = Boolean(trigger);
  useEffect(() => {
    if (isShown) Animated.timing(opacity, { toValue: 1, duration, useNativeDriver: !isWeb }).start();
  }, [isShown, duration, opacity]);
  return opacity;
}
