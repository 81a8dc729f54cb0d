import { useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { holdsPlace } from '@/core/navigation/storePlaces';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useReopenings } from '@/core/navigation/useReopenings';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { handleForumDetailListClearAction } from '@/posts/communitySearchSlice';

import { handleForumDetailCleanUpAction } from '../forumSlice';
import { refreshCafe, reloadCafe } from '../reloadCafe';
import type { CafeInfo } from '../types';

const NO_CAFE: Partial<CafeInfo> = {};

/** Loads the cafe for as long as its page is open, and reports the visit. The record is empty until it is there. */
export function useOpenCafe(forumId: number | undefined): Partial<CafeInfo> {
  const dispatch = useAppDispatch();
  const hasPosts = useAppSelector(({ newCommunity }) => newCommunity.isForumDetailFetched);
  const cafe = useAppSelector(({ forum: { forumInfoData } }) =>
    forumInfoData.id === forumId ? forumInfoData : NO_CAFE,
  );

  const { name, key } = useRoute();
  const reopenings = useReopenings();
  useEffect(() => {
    if (forumId === undefined) return undefined;
    reloadCafe(forumId);
    return () => {
      // A page that slides away outlives the opening of the next one, and must not clear what that has loaded.
      if (!holdsPlace(name, key)) return;
      dispatch(handleForumDetailCleanUpAction());
      dispatch(handleForumDetailListClearAction());
    };
  }, [dispatch, name, key, forumId, reopenings]);

  // The record tells whether the viewer has joined, and the rows count comments and likes. Beneath another screen a
  // login or a change of a post only waits.
  const isInFront = useIsScreenFocused();
  const token = useAppSelector(({ auth }) => auth.accessToken);
  const change = useAppSelector(({ newCommunity }) => newCommunity.lastPostChange);
  const followed = useRef({ token, change });
  const follow = useEffectEvent(() => {
    const before = followed.current;
    if (!isInFront || forumId === undefined || (before.token === token && before.change === change)) return;
    followed.current = { token, change };
    if (cafe.id === undefined || !hasPosts) reloadCafe(forumId);
    // Nobody has asked for it. After a failure the next return tries again.
    else refreshCafe(forumId).catch(() => (followed.current = before));
  });
  useEffect(() => follow(), [isInFront, token, change]);

  const reportVisit = useEffectEvent(() => {
    const created = new Date().toISOString();
    sendLogEvent(
      { airbridge: 'view_cafe_detail', braze: 'view_cafe_detail' },
      { airbridge: { action: '카페 상세', screen: 'cafe' }, braze: { created, cafeId: forumId } },
    );
    sendLogEvent({ braze: 'view_cafe_detail' }, { braze: { created, name: cafe.title } });
  });
  useEffect(() => reportVisit(), []);

  useEffect(() => {
    if (cafe.id)
      sendLogEvent({ braze: 'view_forum' }, { braze: { forumName: cafe.title, forumId: cafe.id } });
  }, [cafe]);

  return cafe;
}
