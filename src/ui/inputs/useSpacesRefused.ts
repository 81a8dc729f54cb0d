import { useEffect, type RefObject } from 'react';
import type { View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

const refuseSpaces = (event: InputEvent) => {
  if (/^\s+$/.test(event.data ?? '')) event.preventDefault();
};

/**
 * Keeps a typed blank out of a browser's field in `box`. To take it out later would move the caret to the end,
 * and of one at the end of an address a browser says nothing.
 */
export function useSpacesRefused(box: RefObject<View | null>, isRefused: boolean): void {
  useEffect(() => {
    if (!isWeb || !isRefused) return;
    const element = box.current as unknown as HTMLElement | null;
    element?.addEventListener('beforeinput', refuseSpaces);
    return () => element?.removeEventListener('beforeinput', refuseSpaces);
  }, [box, isRefused]);
}
