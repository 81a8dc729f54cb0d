import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';

import { handleSelectionDataTempSetAction } from '@/cars/selectionListSlice';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { handleCommunityInputTempSetAction, handleCommunityStoreResetAction } from '@/posts/communitySlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import type { CommunityDraft } from '@/posts/postingApi';
import { useGoBack } from '@/ui/headers/useGoBack';
import { Popup } from '@/ui/overlays/Popup';

import { useFetchTemp, useMutateTemp, useMutateTempDelete } from './draftQueries';
import { hasChanges } from './hasChanges';
import { reportLeaving } from './writeEvents';
import { readCopies } from '../rules/postInProgress';

/** Offers the saved draft, once: neither a refetch nor a new login may offer to overwrite what has been typed since. */
export function useDraftOffer(onRestore: () => void): CommunityDraft | null {
  const dispatch = useAppDispatch();
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  const isFocused = useIsFocused();
  const { data: draft, isFetching } = useFetchTemp();
  const { mutate: deleteDraft } = useMutateTempDelete();
  const wasOffered = useRef(false);

  const offer = useEffectEvent(({ community = {}, selectionList }: NonNullable<CommunityDraft['extra']>) =>
    Popup.show({
      title: '이어서 작성하시겠습니까?',
      description: '새로 작성하면 저장된 글은 삭제됩니다.',
      leftButtonTitle: '새로 작성',
      leftButtonPressed: () => deleteDraft(),
      rightButtonTitle: '이어서 작성',
      rightButtonPressed: () => {
        flushPendingInputs();
        dispatch(handleCommunityInputTempSetAction(community));
        dispatch(handleSelectionDataTempSetAction(selectionList));
        onRestore();
      },
    }),
  );

  useEffect(() => {
    if (!draft?.extra?.community || wasOffered.current || isFetching || isEditing || !isFocused) return;
    wasOffered.current = true;
    offer(draft.extra);
  }, [draft, isFetching, isEditing, isFocused]);

  return draft;
}

/** Gives the first step of going back: it asks before new input is left behind, and answers whether it did. */
export function useLeaveQuestion(draft: CommunityDraft | null, forumId?: number): () => boolean {
  const dispatch = useAppDispatch();
  const goBack = useGoBack();
  const { mutate: saveDraft } = useMutateTemp();

  function saveAndLeave(): void {
    const body = readCopies();
    saveDraft({ type: body.community.selectedTopicType, body });
    reportLeaving('left', forumId);
    dispatch(handleCommunityStoreResetAction());
    goBack();
  }

  return () => {
    const copies = readCopies();
    reportLeaving('back', forumId);
    if (!hasChanges(copies, draft)) return false;
    reportLeaving('asked', forumId);
    if (copies.community.isEditing) return false;
    Popup.show({
      title: '글 작성을 취소하시겠습니까?',
      description: '작성하신 내용은 임시저장됩니다.',
      leftButtonTitle: '계속 작성',
      leftButtonPressed: () => reportLeaving('stayed', forumId),
      rightButtonTitle: '나가기',
      rightButtonPressed: saveAndLeave,
    });
    return true;
  };
}
