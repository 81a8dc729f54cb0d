import { useEffect, useEffectEvent, useRef, useState, type RefObject } from 'react';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useAppSelector } from '@/core/state/store';
import type { HostedPageHandle } from '@/platform/hostedPage';

import type { PostChange } from './postChange';

/**
 * For a hosted page that lists posts. As a message it is no load: the reader's place in the page stays. A covered page
 * hears of it when it is in front again, since browsers lose the place in a hidden one whose content changes.
 */
export function useSendPostChangesToPage(page: RefObject<HostedPageHandle | null>, url: string): void {
  const postChange = useAppSelector(({ newCommunity }) => newCommunity.lastPostChange);
  const [changeAtOpening] = useState(postChange);
  const isInFront = useIsScreenFocused();
  const untold = useRef<(PostChange | null)[]>([]);
  useEffect(() => {
    if (postChange !== changeAtOpening) untold.current.push(postChange);
  }, [postChange, changeAtOpening]);
  const tell = useEffectEvent(() => {
    for (const change of untold.current.splice(0))
      page.current?.post(JSON.stringify({ target: 'postChange', ...change }), url);
  });
  useEffect(() => {
    if (isInFront) tell();
  }, [postChange, isInFront]);
}
