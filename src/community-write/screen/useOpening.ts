import { useEffect } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_EVENT_NAME, COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { openLogin } from '@/core/navigation/navigation';
import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getStore, useAppDispatch } from '@/core/state/store';
import {
  handleCommunityTopicChangeAction,
  handleForumSetAction,
  handleIsEditingSetAction,
} from '@/posts/editorSlice';
import { Toast } from '@/ui/overlays/Toast';

import { readPostInProgress } from '../rules/postInProgress';
import { checkIsFilled } from '../rules/submitRules';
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

/** Starts a new post for the board and on the topic that the route names, or the edit of one. */
export function useRouteTopic(): void {
  const dispatch = useAppDispatch();
  const params = useRouteParams<'CommunityWrite'>();
  const { type, forumId = 0, editedId } = useWriteParams();

  useEffect(() => {
    if (type)
      sendLogEvent({ braze: 'view_community_write' }, { braze: { topic: COMMUNITY_TOPIC_EVENT_NAME[type] } });
    // What is being written stays with its board when another "글쓰기" leads back to it.
    const post = readPostInProgress();
    if (checkIsFilled(post.selectedTopicType, post)) return;
    dispatch(handleIsEditingSetAction(!!editedId));
    dispatch(handleForumSetAction(forumId));
    if (!editedId) dispatch(handleCommunityTopicChangeAction(type || COMMUNITY_TOPIC_TYPE.freeTopic));
  }, [dispatch, params, type, forumId, editedId]);
}
