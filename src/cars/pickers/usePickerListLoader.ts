import type { UnknownAction } from '@reduxjs/toolkit';
import { useId, useRef } from 'react';

import { claimSharedState, isSharedStateOwner } from '@/core/navigation/sharedStateOwners';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { useAppDispatch } from '@/core/state/store';

const PICKER_LISTS = 'lists of the pickers';

/**
 * Loads the lists of a picker into the store, one for each level: brands, models and so on. The user sees the list of
 * the current level.
 *
 * All pickers share these lists in the store. While this picker's screen is covered, another picker may replace them.
 * So this picker loads its lists again when its screen is focused.
 */
export function usePickerListLoader(currentLevel: number) {
  const dispatch = useAppDispatch();
  const id = useId();
  /** The action that has loaded the list of each level. */
  const loadActions = useRef<UnknownAction[]>([]);

  /** Loads the list of a level by dispatching `action`, and remembers the action so that the load can be repeated. */
  function loadList(level: number, action: UnknownAction): void {
    // From now on, the lists in the store belong to this picker.
    claimSharedState(PICKER_LISTS, id);
    loadActions.current[level] = action;
    dispatch(action);
  }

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
