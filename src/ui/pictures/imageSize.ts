import { useEffect, useState } from 'react';
import { Animated } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useRetainedState } from '@/core/state/retainedState';
import { readPictureSize } from '@/platform/picture';
import { useScreenSize } from '@/ui/layout/useScreenSize';

type Size = [width: number, height: number];

/** The natural size of a picture. A size that cannot be read changes nothing. */
export function useImageSize(imagePath?: string): Size | [undefined, undefined] {
  const [size, setSize] = useRetainedState<Size | [undefined, undefined]>(`size of ${imagePath}`, [
    undefined,
    undefined,
  ]);
  useEffect(() => {
    if (!imagePath) return undefined;
    let isWanted = true;
    readPictureSize(imagePath).then(
      (answer) => isWanted && setSize(answer),
      () => undefined,
    );
    return () => {
      isWanted = false;
    };
  }, [imagePath, setSize]);
  return size;
}

/** The size at which a picture fills the width of the screen less `padding`; [0, 0] while it is unknown. */
export function useFittedImageSize(imagePath: string, padding = 0): Size {
  const [naturalWidth, naturalHeight] = useImageSize(imagePath);
  const width = useScreenSize().width - padding;
  return naturalWidth ? [width, (naturalHeight * width) / naturalWidth] : [0, 0];
}

/** An opacity that goes from 0 to 1 when the trigger first holds, and stays there. */
export function useFadeIn(trigger: unknown, duration = 300): Animated.Value {
  const [opacity] = useState(() => new Animated.Value(0));
  const isShown = Boolean(trigger);
  useEffect(() => {
    if (isShown) Animated.timing(opacity, { toValue: 1, duration, useNativeDriver: !isWeb }).start();
  }, [isShown, duration, opacity]);
  return opacity;
}
