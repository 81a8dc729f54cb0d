import { useEffect, useEffectEvent, useRef, useState, type RefObject } from 'react';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useAppSelector } from '@/core/state/store';
import type { HostedPageHandle } from '@/platform/hostedPage';

import type { PostChange } from './postChange';

/**
 * Whenever a post has changed, sends a message to a hosted page that lists posts. The page can then update its list
 * without a reload, and keeps its scroll position.
 */
export function useSendPostChangesToPage(page: RefObject<HostedPageHandle | null>, url: string): void {
  const latestChange = useAppSelector(({ newCommunity }) => newCommunity.lastPostChange);
  // The latest change when the page opens. The list of the page already includes it, so it is not sent.
  const [changeBeforeOpening] = useState(latestChange);
  const isFocused = useIsScreenFocused();
  const unsentChanges = useRef<(PostChange | null)[]>([]);

  useEffect(() => {
    if (latestChange !== changeBeforeOpening) unsentChanges.current.push(latestChange);
  }, [latestChange, changeBeforeOpening]);

  const sendChanges = useEffectEvent(() => {
    // `splice(0)` removes all changes from the array and returns them.
    for (const change of unsentChanges.current.splice(0))
      page.current?.post(JSON.stringify({ target: 'postChange', ...change }), url);
  });
  // While another screen covers the page, wait: a hidden page loses its scroll position if its content changes.
  useEffect(() => {
    if (isFocused) sendChanges();
  }, [latestChange, isFocused]);
}
