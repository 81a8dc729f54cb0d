import { useEffect, useEffectEvent, useState, type RefObject } from 'react';

import { useAppSelector } from '@/core/state/store';
import type { HostedPageHandle } from '@/platform/hostedPage';

/** For a hosted page that lists posts. As a message it is no load: the reader's place in the page stays. */
export function useTellPostChange(page: RefObject<HostedPageHandle | null>, url: string): void {
  const postChange = useAppSelector(({ newCommunity }) => newCommunity.lastPostChange);
  const [changeAtOpening] = useState(postChange);
  const tell = useEffectEvent(() =>
    page.current?.post(JSON.stringify({ target: 'postChange', ...postChange }), url),
  );
  useEffect(() => {
    if (postChange !== changeAtOpening) tell();
  }, [postChange, changeAtOpening]);
}
