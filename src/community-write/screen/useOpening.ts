import { useEffect, useEffectEvent, useRef, useState, type RefObject } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_EVENT_NAME, COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import {
  navigationDispatch,
  navigationRef,
  openLogin,
  push,
  routeActions,
} from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL, COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getStore, useAppDispatch } from '@/core/state/store';
import { handleCommunityTopicChangeAction, handleIsEditingSetAction } from '@/posts/editorSlice';
import { Toast } from '@/ui/overlays/Toast';

import { getPrefillActions } from './editPrefill';
import type { Copies } from '../header/draftVersions';
import { readKeptEdit } from '../header/keptEdit';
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

/**
 * After a reload the edited post is shown again: the editor has lost it, and would begin a new one. If something had
 * been changed, the editor opens above the post and goes on with that.
 */
export function useLostEdit(): boolean {
  const params = useRouteParams<'CommunityWrite'>();
  const [isLost] = useState(() => !!params.editedId && !getStore().getState().community.isEditing);

  useEffect(() => {
    if (!isLost) return undefined;
    const { editedType: type, editedId: contentId } = params;

    async function showPost(): Promise<void> {
      const hasKept = (await readKeptEdit(contentId)) !== null;
      const stop = navigationRef.addListener('state', () => {
        stop();
        // A browser's history notes the moves of one moment as one.
        if (hasKept) setTimeout(goOn);
      });
      navigationDispatch(
        routeActions.replace(COMMUNITY_DETAIL, { type, contentId, from: 'community_write' }),
      );
    }
    function goOn(): void {
      getStore().dispatch(handleIsEditingSetAction(true));
      push(COMMUNITY_WRITE, params);
    }
    // After a link the navigator mounts together with this screen, and would drop a move that came before its own start.
    const timer = setTimeout(showPost);
    return () => clearTimeout(timer);
  }, [isLost, params]);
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

/** For an edit, copies the open post into the editor, once, and gives the editor as it was then. */
export function useEditPrefill(onFilled: () => void): RefObject<Copies | null> {
  const finish = useEffectEvent(onFilled);
  const original = useRef<Copies>(null);

  useEffect(() => {
    const { dispatch, getState } = getStore();
    const { community, communityDetail } = getState();
    if (!community.isEditing) return;
    getPrefillActions(communityDetail.communityDetailData).forEach((action) => dispatch(action));
    original.current = readCopies();
    finish();
  }, []);
  return original;
}
