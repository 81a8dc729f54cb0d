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

/** Only members can write posts. For a guest, this opens the login above the write screen. */
export function useOpenLoginForGuest(): void {
  useEffect(() => {
    if (getStore().getState().auth.accessToken) return undefined;
    Toast.show('로그인을 해 주세요.');
    // If a link has opened the app on this screen, the navigator can't open another screen yet. So wait a moment.
    const timer = setTimeout(() => openLogin({ routeName: COMMUNITY_WRITE, from: 'community_write' }));
    return () => clearTimeout(timer);
  }, []);
}

/** Returns a function that stores the cafe, the topic and the car for which the editor was opened. */
export function useInitializePost(): () => void {
  const { type, forumId = 0, editedId, subject } = useWriteParams();
  return () => {
    const { dispatch, getState } = getStore();
    dispatch(handleIsEditingSetAction(!!editedId));
    dispatch(handleForumSetAction(forumId));
    // `useEditPrefill` copies the topic and the car from an edited post later.
    if (editedId) return;
    // The current time becomes the ID of the draft.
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
