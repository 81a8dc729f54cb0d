import type { UnknownAction } from '@reduxjs/toolkit';
import { useId, useRef } from 'react';

import { claimSharedState, isSharedStateOwner } from '@/core/navigation/sharedStateOwners';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { useAppDispatch } from '@/core/state/store';

const PICKER_LISTS = 'lists of the pickers';

/**
 * Returns functions that load the lists of a car picker into the store. Level 0 is the list of brands, level 1 the list
 * of models, and so on. The user sees the list of `currentLevel`.
 */
export function usePickerListLoader(currentLevel: number) {
  const dispatch = useAppDispatch();
  const id = useId();
  /** For each level, the action that has loaded its list. */
  const loadActions = useRef<UnknownAction[]>([]);

  function loadList(level: number, action: UnknownAction): void {
    // All pickers share the lists in the store. This notes that they are now those of this picker.
    claimSharedState(PICKER_LISTS, id);
    loadActions.current[level] = action;
    dispatch(action);
  }

  // While another screen covered this picker, a picker on that screen may have replaced the lists. Load them again.
  useOnFocusOrForeground(() => {
    const areListsUnchanged = isSharedStateOwner(PICKER_LISTS, id);
    if (areListsUnchanged) return;
    const actionsUpToCurrentLevel = loadActions.current.slice(0, currentLevel + 1);
    actionsUpToCurrentLevel.forEach((action, level) => loadList(level, action));
  });

  /** Repeats the load of the current list, after it has failed. */
  const loadAgain = () => void dispatch(loadActions.current[currentLevel]!);

  return { loadList, loadAgain };
}
