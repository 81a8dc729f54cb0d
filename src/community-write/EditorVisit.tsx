import { useEffect, useEffectEvent, useId, useLayoutEffect, type ReactNode } from 'react';

import { handleSelectionListStoreResetAction } from '@/cars/selectionListSlice';
import { claimPlace, holdsPlace, useHoldsPlace } from '@/core/navigation/storePlaces';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';
import { handleCommunityStoreResetAction, handleIsEditingSetAction } from '@/posts/editorSlice';
import { ownPostTracker } from '@/posts/sendPost';

const PLACE = 'post';

function empty(): void {
  const { dispatch } = getStore();
  dispatch(handleIsEditingSetAction(false));
  dispatch(handleCommunityStoreResetAction());
  dispatch(handleSelectionListStoreResetAction());
}

/**
 * The post in the store belongs to one visit of an editor. Nothing of the one before carries over, nor what other
 * screens have left among the picker results. An editor that still slides out shows nothing of the next one's post.
 */
export function EditorVisit({ onBegin, children }: { onBegin?: () => void; children: ReactNode }) {
  const visit = useId();
  const isInFront = useIsScreenFocused();
  const isLoggedIn = useIsLoggedIn();
  const begin = useEffectEvent(() => onBegin?.());

  // What its writer has published before is known at the press.
  useEffect(() => ownPostTracker.prepare(), [isLoggedIn]);

  useLayoutEffect(() => {
    if (!isInFront || holdsPlace(PLACE, visit)) return;
    empty();
    begin();
    claimPlace(PLACE, visit);
  }, [isInFront, visit]);

  useLayoutEffect(
    () => () => {
      if (!holdsPlace(PLACE, visit)) return;
      claimPlace(PLACE, '');
      empty();
    },
    [visit],
  );

  return useHoldsPlace(PLACE, visit) && children;
}
