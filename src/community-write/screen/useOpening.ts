import { useEffect, useEffectEvent, useRef, useState, type RefObject } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_EVENT_NAME, COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { navigationDispatch, openLogin, routeActions } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL, COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getStore, useAppDispatch } from '@/core/state/store';
import { handleCommunityTopicChangeAction } from '@/posts/editorSlice';
import { hasVsPair } from '@/posts/postFacts';
import { Toast } from '@/ui/overlays/Toast';

import { getPrefillActions } from './editPrefill';
import type { Copies } from '../header/draftVersions';
import { readCopies } from '../rules/postInProgress';
import { useWriteParams } from '../useWriteParams';

/** Sends a visitor to the login. The write screen waits beneath it. */
export function useLoginGate(): void {
  useEffect(() => {
    if (getStore().getState().auth.accessToken) return undefined;
    Toast.show('로그인을 해 주세요.');
    // After a link the navigator mounts together with this screen, and would drop a move that came before its own start.
    const timer = setTimeout(() => openLogin({ routeName: COMMUNITY_WRITE, from: 'community_write' }));
    return () => clearTimeout(timer);
  }, []);
}

/** After a reload the edited post is shown again: the editor has lost it, and would begin a new one. */
export function useLostEdit(): boolean {
  const { editedType: type, editedId: contentId } = useRouteParams<'CommunityWrite'>();
  const [isLost] = useState(() => !!contentId && !getStore().getState().community.isEditing);
  useEffect(() => {
    if (!isLost) return undefined;
    // After a link the navigator mounts together with this screen, and would drop a move that came before its own start.
    const timer = setTimeout(() =>
      navigationDispatch(
        routeActions.replace(COMMUNITY_DETAIL, { type, contentId, from: 'community_write' }),
      ),
    );
    return () => clearTimeout(timer);
  }, [isLost, type, contentId]);
  return isLost;
}

/** Starts a new post on the topic that the route names. */
export function useRouteTopic(): void {
  const dispatch = useAppDispatch();
  const params = useRouteParams<'CommunityWrite'>();
  const { type } = useWriteParams();

  useEffect(() => {
    if (type)
      sendLogEvent({ braze: 'view_community_write' }, { braze: { topic: COMMUNITY_TOPIC_EVENT_NAME[type] } });
    if (getStore().getState().community.isEditing) return;
    dispatch(handleCommunityTopicChangeAction(type || COMMUNITY_TOPIC_TYPE.freeTopic));
  }, [dispatch, params, type]);
}

/**
 * For an edit, copies the open post into the editor, once, and gives the editor as it was then. `onFilled` is told
 * whether the post has a two-car vote.
 */
export function useEditPrefill(onFilled: (hasVote: boolean) => void): RefObject<Copies | null> {
  const finish = useEffectEvent(onFilled);
  const original = useRef<Copies>(null);

  useEffect(() => {
    const { dispatch, getState } = getStore();
    const { community, communityDetail } = getState();
    if (!community.isEditing) return;
    getPrefillActions(communityDetail.communityDetailData).forEach((action) => dispatch(action));
    original.current = readCopies();
    finish(hasVsPair(communityDetail.communityDetailData));
  }, []);
  return original;
}
