import { useEffect, type RefObject } from 'react';
import type { TextInput } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

const refuseSpaces = (event: InputEvent) => {
  if (/^\s+$/.test(event.data ?? '')) event.preventDefault();
};

/**
 * A browser's field for e-mail addresses hides a space at the end from the app, and tells of it with the
 * next letter. The refusal would then take that letter away too.
 */
export function useSpacesRefused(field: RefObject<TextInput | null>): void {
  useEffect(() => {
    if (!isWeb) return;
    const input = field.current as unknown as HTMLInputElement | null;
    input?.addEventListener('beforeinput', refuseSpaces);
    return () => input?.removeEventListener('beforeinput', refuseSpaces);
  }, [field]);
}
