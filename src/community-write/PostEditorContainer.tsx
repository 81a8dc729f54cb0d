import { useEffect, useEffectEvent, useLayoutEffect, type ReactNode } from 'react';

import { handleSelectionListStoreResetAction } from '@/cars/selectionListSlice';
import { useOwnsSharedState } from '@/core/navigation/useOwnsSharedState';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';
import { handleCommunityStoreResetAction, handleIsEditingSetAction } from '@/posts/editorSlice';
import { ownPostTracker } from '@/posts/sendPost';
import { useIsMounted } from '@/ui/scroll/scrollHooks';

/** Removes the post from the store, and also the cars and other things that were chosen for it. */
function resetStoredPost(): void {
  const { dispatch } = getStore();
  dispatch(handleIsEditingSetAction(false));
  dispatch(handleCommunityStoreResetAction());
  dispatch(handleSelectionListStoreResetAction());
}

type Props = { onStart?: () => void; children: ReactNode };

/**
 * Wraps the content of a screen that writes a post. The store has room for one post, so this component resets that post
 * when the screen opens and when it closes. `onStart` can fill the new post.
 */
export function PostEditorContainer(props: Props) {
  const isLoggedIn = useIsLoggedIn();
  // Finds out which post of the member is the newest on the server. If the answer to the next post is lost, the app can
  // check if the server has a newer one.
  useEffect(() => ownPostTracker.prepare(), [isLoggedIn]);

  // A closed editor stays mounted until its animation ends. If another editor has opened meanwhile, the post in the
  // store belongs to that editor. The closed one then renders nothing.
  const ownsStoredPost = useOwnsSharedState('post');
  return ownsStoredPost && <EmptyPostProvider {...props} />;
}

/** Resets the post in the store before the children are mounted, and again when they unmount. */
function EmptyPostProvider({ onStart, children }: Props) {
  const start = useEffectEvent(() => {
    resetStoredPost();
    onStart?.();
  });
  useLayoutEffect(() => {
    start();
    return resetStoredPost;
  }, []);

  // During the first render, `start` has not run yet, and the store still contains data of other screens.
  const hasStarted = useIsMounted();
  return hasStarted && children;
}
