import { useEffect, useEffectEvent, useLayoutEffect, type ReactNode } from 'react';

import { handleSelectionListStoreResetAction } from '@/cars/selectionListSlice';
import { useOwnsSharedState } from '@/core/navigation/useOwnsSharedState';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';
import { handleCommunityStoreResetAction, handleIsEditingSetAction } from '@/posts/editorSlice';
import { ownPostTracker } from '@/posts/sendPost';
import { useIsMounted } from '@/ui/scroll/scrollHooks';

function resetPost(): void {
  const { dispatch } = getStore();
  dispatch(handleIsEditingSetAction(false));
  dispatch(handleCommunityStoreResetAction());
  dispatch(handleSelectionListStoreResetAction());
}

type Props = { onStart?: () => void; children: ReactNode };

/**
 * Contains a screen that writes a post. The store has room for one post, and this component resets it when the screen
 * opens and when it closes. `onStart` can then fill the new post. A closed editor is still visible until its animation
 * ends. It renders nothing then if another editor has opened, because the store contains the post of that editor.
 */
export function EditorVisit(props: Props) {
  const isLoggedIn = useIsLoggedIn();
  // Finds out which post of the member is the newest now. If the answer to a new post is lost, `sendPost` can then look
  // for a newer one.
  useEffect(() => ownPostTracker.prepare(), [isLoggedIn]);

  return useOwnsSharedState('post') && <Visit {...props} />;
}

function Visit({ onStart, children }: Props) {
  const start = useEffectEvent(() => {
    resetPost();
    onStart?.();
  });
  useLayoutEffect(() => {
    start();
    return resetPost;
  }, []);

  // The first render comes before `start`, when the store still contains data of other screens.
  return useIsMounted() && children;
}
