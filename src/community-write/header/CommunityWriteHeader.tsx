import { useState } from 'react';
import { Keyboard } from 'react-native';

import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { handleContentUpdateAction, handleWriteSubmitAction } from '@/posts/communitySlice';
import { BEST_SHOT_TAG } from '@/posts/postFacts';
import type { NewPostRequest } from '@/posts/postingApi';
import { useGoBack } from '@/ui/headers/useGoBack';
import { Toast } from '@/ui/overlays/Toast';

import { EditorHeader } from './EditorHeader';
import { useBackKey } from './useBackKey';
import { useDraftOffer, useLeaveQuestion } from './useDraft';
import { reportPostSent, reportSubmitTap } from './writeEvents';
import { createCommunityWritePayload } from '../rules/payload';
import { readPost, toPostInProgress, type PostInProgress } from '../rules/postInProgress';
import { getTopicTypeParameter } from '../rules/requestTopic';
import {
  checkIsSubmitBtnActive,
  hasRunningUpload,
  INCOMPLETE_MESSAGE,
  PHOTO_REQUIRED_MESSAGE,
} from '../rules/submitRules';
import { useWriteParams } from '../useWriteParams';

const maySubmit = (post: PostInProgress) =>
  !hasRunningUpload(post) && checkIsSubmitBtnActive(post.selectedTopicType, post);

const getOpenPostId = () => getStore().getState().communityDetail.communityDetailData.id_contents;

/** Ends a visit of the editor: it sends the post, or keeps it as the draft. */
export function CommunityWriteHeader({ onDraftRestore }: { onDraftRestore: () => void }) {
  const dispatch = useAppDispatch();
  const goBack = useGoBack();
  const { forumId, from, refreshPage, isBestShotContent } = useWriteParams();
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  // Kept: a session that ends while the post is edited takes the open post out of the store.
  const [openPostId] = useState(getOpenPostId);
  const isReady = useAppSelector((state) => {
    const post = toPostInProgress(state);
    return maySubmit(post) && !post.isWriteSubmitRequesting && !post.isContentUpdating;
  });
  const askBeforeLeaving = useLeaveQuestion(useDraftOffer(onDraftRestore), forumId);
  useBackKey(askBeforeLeaving);

  function update({ imageData }: PostInProgress, { type, body }: NewPostRequest): void {
    const id = openPostId!;
    const photos = Object.values(imageData);
    if (!isBestShotContent) dispatch(handleContentUpdateAction({ id, type, body }));
    else if (photos.length === 0 || photos.some(({ imageId }) => imageId === null))
      Toast.show(PHOTO_REQUIRED_MESSAGE);
    else dispatch(handleContentUpdateAction({ id, type, body: { ...body, tag: [BEST_SHOT_TAG] } }));
  }

  function submit(): void {
    const post = readPost();
    const topic = post.selectedTopicType;
    reportSubmitTap(post, forumId);
    const request = {
      type: getTopicTypeParameter(topic, post.carComparisonData),
      body: createCommunityWritePayload(topic, post, forumId),
    };
    if (!maySubmit(post)) Toast.show(INCOMPLETE_MESSAGE);
    else if (post.isEditing) update(post, request);
    else if (post.isWriteSubmitRequesting) return;
    else {
      dispatch(handleWriteSubmitAction({ ...request, from, refreshPage }));
      reportPostSent(topic, forumId, openPostId);
    }
    Keyboard.dismiss();
  }

  return (
    <EditorHeader
      title={isEditing ? '게시글 수정' : '게시글 작성'}
      submitLabel={isEditing ? '수정완료' : '작성완료'}
      isReady={isReady}
      onBack={() => askBeforeLeaving() || goBack()}
      onSubmit={submit}
    />
  );
}
