import { useEffect } from 'react';

import { handleSelectionDataTempSetAction } from '@/cars/selectionListSlice';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_EVENT_NAME, COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { openLogin } from '@/core/navigation/navigation';
import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { getStore } from '@/core/state/store';
import {
  handleCommunityTopicChangeAction,
  handleDraftBeginAction,
  handleForumSetAction,
  handleIsEditingSetAction,
} from '@/posts/editorSlice';
import { Toast } from '@/ui/overlays/Toast';

import { useWriteParams } from '../useWriteParams';

/** Sends a visitor to the login. The write screen waits beneath it. */
export function useOpenLoginForGuest(): void {
  useEffect(() => {
    if (getStore().getState().auth.accessToken) return undefined;
    Toast.show('로그인을 해 주세요.');
    // After a link the navigator mounts together with this screen, and would drop a move that came before its own start.
    const timer = setTimeout(() => openLogin({ routeName: COMMUNITY_WRITE, from: 'community_write' }));
    return () => clearTimeout(timer);
  }, []);
}

/** Starts a new post for the board, on the topic and about the car that the route names, or the edit of one. */
export function useStartPost(): () => void {
  const { type, forumId = 0, editedId, subject } = useWriteParams();
  return () => {
    const { dispatch, getState } = getStore();
    dispatch(handleIsEditingSetAction(!!editedId));
    dispatch(handleForumSetAction(forumId));
    if (editedId) return;
    dispatch(handleDraftBeginAction(Date.now()));
    dispatch(handleCommunityTopicChangeAction(type || COMMUNITY_TOPIC_TYPE.freeTopic));
    dispatch(handleSelectionDataTempSetAction({ ...getState().selectionList, ...subject }));
  };
}

export function useLogView(): void {
  const { type } = useWriteParams();
  useEffect(() => {
    if (type)
      sendLogEvent({ braze: 'view_community_write' }, { braze: { topic: COMMUNITY_TOPIC_EVENT_NAME[type] } });
  }, [type]);
}
