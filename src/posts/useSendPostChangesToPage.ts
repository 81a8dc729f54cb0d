import { useEffect, useEffectEvent, useRef, useState, type RefObject } from 'react';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useAppSelector } from '@/core/state/store';
import type { HostedPageHandle } from '@/platform/hostedPage';

import type { PostChange } from './postChange';

/**
 * Sends a message to a hosted page that lists posts whenever a post has changed. The page then updates its list. Unlike
 * a reload, this keeps the scroll position.
 *
 * While another screen covers the page, the messages wait, because browsers lose the scroll position of a hidden page
 * if its content changes.
 */
export function useSendPostChangesToPage(page: RefObject<HostedPageHandle | null>, url: string): void {
  const latestChange = useAppSelector(({ newCommunity }) => newCommunity.lastPostChange);
  // The page has loaded its list after this change, so it needs no message about it.
  const [changeBeforeOpening] = useState(latestChange);
  const isFocused = useIsScreenFocused();
  const unsentChanges = useRef<(PostChange | null)[]>([]);

  useEffect(() => {
    if (latestChange !== changeBeforeOpening) unsentChanges.current.push(latestChange);
  }, [latestChange, changeBeforeOpening]);

  const sendChanges = useEffectEvent(() => {
    for (const change of unsentChanges.current.splice(0))
      page.current?.post(JSON.stringify({ target: 'postChange', ...change }), url);
  });
  useEffect(() => {
    if (isFocused) sendChanges();
  }, [latestChange, isFocused]);
}
