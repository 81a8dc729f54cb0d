import type { UnknownAction } from '@reduxjs/toolkit';
import { useId, useRef } from 'react';

import { claimPlace, holdsPlace } from '@/core/navigation/storePlaces';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { useAppDispatch } from '@/core/state/store';

const PLACE = 'lists of the pickers';

/**
 * The loads of a picker, one for each of its levels. All pickers share the lists in the store: one that comes to the
 * front again after another was used above it loads its own once more.
 */
export function usePickerLoads(level: number) {
  const dispatch = useAppDispatch();
  const id = useId();
  const loads = useRef<UnknownAction[]>([]);

  function load(at: number, action: UnknownAction): void {
    claimPlace(PLACE, id);
    loads.current[at] = action;
    dispatch(action);
  }

  useOnFocusOrForeground(() => {
    if (!holdsPlace(PLACE, id)) loads.current.slice(0, level + 1).forEach((action, at) => load(at, action));
  });

  return { load, loadAgain: () => void dispatch(loads.current[level]!) };
}
