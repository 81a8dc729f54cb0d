import { useEffect, useEffectEvent, useLayoutEffect, type ReactNode } from 'react';

import { handleSelectionListStoreResetAction } from '@/cars/selectionListSlice';
import { useOwnsSharedState } from '@/core/navigation/useOwnsSharedState';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';
import { handleCommunityStoreResetAction, handleIsEditingSetAction } from '@/posts/editorSlice';
import { ownPostTracker } from '@/posts/sendPost';
import { useIsMounted } from '@/ui/scroll/scrollHooks';

function empty(): void {
  const { dispatch } = getStore();
  dispatch(handleIsEditingSetAction(false));
  dispatch(handleCommunityStoreResetAction());
  dispatch(handleSelectionListStoreResetAction());
}

type Props = { onStart?: () => void; children: ReactNode };

/**
 * The post in the store belongs to one visit of an editor. A visit begins without what an earlier one has written, and
 * without what other screens have picked. An editor that still slides out shows nothing of the next one's post.
 */
export function EditorVisit(props: Props) {
  const isLoggedIn = useIsLoggedIn();
  // The member's earlier posts have to be known when a new one is sent.
  useEffect(() => ownPostTracker.prepare(), [isLoggedIn]);

  return useOwnsSharedState('post') && <Visit {...props} />;
}

function Visit({ onStart, children }: Props) {
  const begin = useEffectEvent(() => {
    empty();
    onStart?.();
  });
  useLayoutEffect(() => {
    begin();
    return empty;
  }, []);

  // During the first render the store still holds what other screens have left.
  return useIsMounted() && children;
}
