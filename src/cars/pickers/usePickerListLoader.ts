import type { UnknownAction } from '@reduxjs/toolkit';
import { useId, useRef } from 'react';

import { claimSharedState, isSharedStateOwner } from '@/core/navigation/sharedStateOwners';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { useAppDispatch } from '@/core/state/store';

const PICKER_LISTS = 'lists of the pickers';

/**
 * Returns functions that load the lists of a car picker into the store.
 * Levels: 0 brands, 1 models, 2 model years, 3 grades. The user sees the list of `currentLevel`.
 */
export function usePickerListLoader(currentLevel: number) {
  const dispatch = useAppDispatch();
  const id = useId();
  /** The action that has loaded the list of each level, to load the list again. */
  const loadActions = useRef<UnknownAction[]>([]);

  function loadList(level: number, action: UnknownAction): void {
    // All car pickers use the same lists in the store. Remember that this picker has loaded them last.
    claimSharedState(PICKER_LISTS, id);
    loadActions.current[level] = action;
    dispatch(action);
  }

  // A picker on another screen may have replaced the lists. When the user returns to this picker, load its lists again.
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
