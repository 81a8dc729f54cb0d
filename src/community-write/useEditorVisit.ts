import { useEffect } from 'react';

import { handleSelectionListStoreResetAction } from '@/cars/selectionListSlice';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppDispatch } from '@/core/state/store';
import { handleCommunityStoreResetAction, handleIsEditingSetAction } from '@/posts/editorSlice';
import { ownPosts } from '@/posts/sentPost';

/** Nothing of a post carries over to the next one, and what its writer has published before is known at the press. */
export function useEditorVisit(): void {
  const dispatch = useAppDispatch();
  const isLoggedIn = useIsLoggedIn();
  useEffect(() => ownPosts.prepare(), [isLoggedIn]);
  useEffect(
    () => () => {
      dispatch(handleIsEditingSetAction(false));
      dispatch(handleCommunityStoreResetAction());
      dispatch(handleSelectionListStoreResetAction());
    },
    [dispatch],
  );
}
