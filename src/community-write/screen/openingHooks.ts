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

/** Only members can write posts. If the user is not logged in, opens the login above the write screen. */
export function useOpenLoginForGuest(): void {
  useEffect(() => {
    if (getStore().getState().auth.accessToken) return undefined;
    Toast.show('로그인을 해 주세요.');
    // If a link has opened the app on this screen, the navigator is not mounted yet, and can't open another screen. The
    // timer runs when it is mounted.
    const timer = setTimeout(() => openLogin({ routeName: COMMUNITY_WRITE, from: 'community_write' }));
    return () => clearTimeout(timer);
  }, []);
}

/**
 * Returns a function that prepares the store for a new post: it sets the board or cafe, the topic and the car that the
 * route's parameters contain. If the user edits a published post, `useEditPrefill` copies these from that post later.
 */
export function usePreparePost(): () => void {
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

/** Logs that the write screen was opened for a topic. */
export function useLogScreenView(): void {
  const { type } = useWriteParams();
  useEffect(() => {
    if (type)
      sendLogEvent({ braze: 'view_community_write' }, { braze: { topic: COMMUNITY_TOPIC_EVENT_NAME[type] } });
  }, [type]);
}
