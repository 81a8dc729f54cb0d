import { useEffect, useEffectEvent } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useOwnsSharedState } from '@/core/navigation/useOwnsSharedState';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { handleForumDetailListClearAction } from '@/posts/communitySearchSlice';

import { handleForumDetailCleanUpAction } from '../forumSlice';
import { refreshCafeIfOutdated, reloadCafe } from '../reloadCafe';
import type { CafeInfo } from '../types';

const NO_CAFE: Partial<CafeInfo> = {};

/** Loads the cafe of this page, and keeps it up to date. Returns an empty object until the cafe is loaded. */
export function useLoadCafe(forumId: number | undefined): Partial<CafeInfo> {
  const dispatch = useAppDispatch();
  const cafe = useAppSelector(({ forum: { forumInfoData } }) =>
    forumInfoData.id === forumId ? forumInfoData : NO_CAFE,
  );

  // Several pages of cafes can be open, but the store has room for one cafe: the one whose page was focused last. The
  // other pages load their cafes again when the user returns to them.
  const ownsCafe = useOwnsSharedState('openCafe');
  useEffect(() => {
    if (!ownsCafe || forumId === undefined) return undefined;
    reloadCafe(forumId);
    return () => {
      dispatch(handleForumDetailCleanUpAction());
      dispatch(handleForumDetailListClearAction());
    };
  }, [dispatch, ownsCafe, forumId]);

  // The cafe is outdated after a login or a change of a post. If another screen covers this page, the refresh waits
  // until the user returns.
  const isFocused = useIsScreenFocused();
  const token = useAppSelector(({ auth }) => auth.accessToken);
  const postChange = useAppSelector(({ newCommunity }) => newCommunity.lastPostChange);
  useEffect(() => {
    if (ownsCafe && isFocused && forumId !== undefined) refreshCafeIfOutdated(forumId);
  }, [ownsCafe, isFocused, forumId, token, postChange]);

  useLogCafeVisit(forumId, cafe);
  return cafe;
}

/** Logs that the user has opened the page of a cafe. */
function useLogCafeVisit(forumId: number | undefined, cafe: Partial<CafeInfo>): void {
  const logVisit = useEffectEvent(() => {
    const created = new Date().toISOString();
    sendLogEvent(
      { airbridge: 'view_cafe_detail', braze: 'view_cafe_detail' },
      { airbridge: { action: '카페 상세', screen: 'cafe' }, braze: { created, cafeId: forumId } },
    );
    // Braze gets this event twice: with the ID of the cafe, and with its name.
    sendLogEvent({ braze: 'view_cafe_detail' }, { braze: { created, name: cafe.title } });
  });
  useEffect(() => logVisit(), []);

  // This event contains the name of the cafe, so it is logged when the cafe has loaded, and after each change.
  useEffect(() => {
    if (cafe.id)
      sendLogEvent({ braze: 'view_forum' }, { braze: { forumName: cafe.title, forumId: cafe.id } });
  }, [cafe]);
}
