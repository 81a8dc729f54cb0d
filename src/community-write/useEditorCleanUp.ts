/*
 * Resets the editor's state in the store when the component that uses this hook unmounts; the
 * effect does nothing at mount, because it only returns the clean-up function.
 */
import { useEffect } from 'react';

import { handleSelectionListStoreResetAction } from '@/cars/selectionListSlice';
import { useAppDispatch } from '@/core/state/store';
import { handleCommunityStoreResetAction, handleIsEditingSetAction } from '@/posts/editorSlice';

/** Nothing of a post carries over to the next one. */
export function useEditorCleanUp(): void {
  const dispatch = useAppDispatch();
  useEffect(
    () => () => {
      dispatch(handleIsEditingSetAction(false));
      dispatch(handleCommunityStoreResetAction());
      dispatch(handleSelectionListStoreResetAction());
    },
    [dispatch],
  );
}
