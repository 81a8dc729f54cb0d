import { useEffect, useEffectEvent } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useOwnsSharedState } from '@/core/navigation/useOwnsSharedState';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { handleForumDetailListClearAction } from '@/posts/communitySearchSlice';

import { handleForumDetailCleanUpAction } from '../forumSlice';
import { followChanges, reloadCafe } from '../reloadCafe';
import type { CafeInfo } from '../types';

const NO_CAFE: Partial<CafeInfo> = {};

/** Loads the cafe for as long as its page is open, and reports the visit. The record is empty until it is there. */
export function useOpenCafe(forumId: number | undefined): Partial<CafeInfo> {
  const dispatch = useAppDispatch();
  const cafe = useAppSelector(({ forum: { forumInfoData } }) =>
    forumInfoData.id === forumId ? forumInfoData : NO_CAFE,
  );

  const ownsCafe = useOwnsSharedState('openCafe');
  useEffect(() => {
    if (!ownsCafe || forumId === undefined) return undefined;
    reloadCafe(forumId);
    return () => {
      dispatch(handleForumDetailCleanUpAction());
      dispatch(handleForumDetailListClearAction());
    };
  }, [dispatch, ownsCafe, forumId]);

  // The record tells whether the viewer has joined, and the rows count comments and likes. A covered page follows a login
  // or a change of a post when it is focused again.
  const isFocused = useIsScreenFocused();
  const token = useAppSelector(({ auth }) => auth.accessToken);
  const postChange = useAppSelector(({ newCommunity }) => newCommunity.lastPostChange);
  useEffect(() => {
    if (ownsCafe && isFocused && forumId !== undefined) followChanges(forumId);
  }, [ownsCafe, isFocused, forumId, token, postChange]);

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
