import { useEffect, useEffectEvent, useLayoutEffect, type ReactNode } from 'react';

import { handleSelectionListStoreResetAction } from '@/cars/selectionListSlice';
import { useOwnsSharedState } from '@/core/navigation/useOwnsSharedState';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';
import { handleCommunityStoreResetAction, handleIsEditingSetAction } from '@/posts/editorSlice';
import { ownPostTracker } from '@/posts/sendPost';
import { useIsMounted } from '@/ui/scroll/scrollHooks';

/** Removes the post from the store, together with the cars that the user has chosen for it. */
function resetStoredPost(): void {
  const { dispatch } = getStore();
  dispatch(handleIsEditingSetAction(false));
  dispatch(handleCommunityStoreResetAction());
  dispatch(handleSelectionListStoreResetAction());
}

type Props = { onStart?: () => void; children: ReactNode };

/**
 * Every screen for writing a post is inside this component. It provides an empty post in the store, which `onStart` can
 * fill.
 */
export function PostEditorContainer(props: Props) {
  const isLoggedIn = useIsLoggedIn();
  // Remember now which post is the member's newest one. If the answer to the new post gets lost, a newer post on the
  // server shows that it was published.
  useEffect(() => ownPostTracker.prepare(), [isLoggedIn]);

  // The store has room for one post. If another editor opens, the post belongs to that editor, and this one renders
  // nothing.
  const ownsStoredPost = useOwnsSharedState('post');
  return ownsStoredPost && <EmptyPostProvider {...props} />;
}

/** Empties the post in the store when the editor opens, and again when it closes. */
function EmptyPostProvider({ onStart, children }: Props) {
  const start = useEffectEvent(() => {
    resetStoredPost();
    onStart?.();
  });
  useLayoutEffect(() => {
    start();
    return resetStoredPost;
  }, []);

  // During the first render, the store may still contain another post. So render nothing until `start` has run.
  const hasStarted = useIsMounted();
  return hasStarted && children;
}
