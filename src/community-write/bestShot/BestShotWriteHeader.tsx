import { useState } from 'react';
import { Keyboard } from 'react-native';

import { CafeDiscardConfirm } from '@/cafe/CafeDiscardConfirm';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { handleWriteSubmitAction } from '@/posts/communitySlice';
import type { EditorState } from '@/posts/editorState';
import { FORUM_ID } from '@/posts/forums';
import { textBlock } from '@/posts/mixedContent';
import { BEST_SHOT_TAG } from '@/posts/postFacts';
import { useGoBack } from '@/ui/headers/useGoBack';
import { CenterModal } from '@/ui/modals/CenterModal';
import { Toast } from '@/ui/overlays/Toast';

import { EditorHeader } from '../header/EditorHeader';
import { useBackKey } from '../header/useBackKey';
import { describeCarTags } from '../header/writeEvents';
import { createCommunityWritePayload } from '../rules/payload';
import { isChosen, readPost, type PostInProgress } from '../rules/postInProgress';
import { hasRunningUpload, INCOMPLETE_MESSAGE } from '../rules/submitRules';

const TOPIC = COMMUNITY_TOPIC_TYPE.bestshot;

const inputsOf = ({ inputData: { title, content, brand }, imageData }: EditorState) => [
  title,
  content,
  brand,
  isChosen(imageData),
];

const isComplete = (post: EditorState) =>
  inputsOf(post).every(Boolean) &&
  !hasRunningUpload(post) &&
  Object.values(post.imageData).every(({ imageId }) => imageId);

/** An ordinary post of the all-users board: the text stands in the first block, above the photos. */
function createBody(post: PostInProgress) {
  const { content, mixedContent } = post.inputData;
  const inputData = { ...post.inputData, mixedContent: [textBlock(content), ...mixedContent.slice(1)] };
  return {
    ...createCommunityWritePayload(TOPIC, { ...post, inputData }, FORUM_ID.FORUM_OF_ALL),
    tag: [BEST_SHOT_TAG],
  };
}

export function BestShotWriteHeader() {
  const dispatch = useAppDispatch();
  const goBack = useGoBack();
  const { from } = useRouteParams<'BestShotWrite'>();
  const isReady = useAppSelector(
    ({ community }) => isComplete(community) && !community.isWriteSubmitRequesting,
  );
  const [isAsking, setIsAsking] = useState(false);
  const stay = () => setIsAsking(false);

  function askBeforeLeaving(): boolean {
    const isBegun = inputsOf(readPost()).some(Boolean);
    setIsAsking(isBegun);
    return isBegun;
  }
  useBackKey(askBeforeLeaving);

  function discard(): void {
    setIsAsking(false);
    goBack();
  }

  function submit(): void {
    const post = readPost();
    if (isComplete(post)) {
      const braze = {
        created: new Date().toISOString(),
        brand: post.inputData.brand,
        ...describeCarTags(post.carTagData),
      };
      sendLogEvent({ braze: 'community_write_bestshot' }, { braze });
      if (post.isWriteSubmitRequesting) return;
      dispatch(handleWriteSubmitAction({ type: TOPIC, body: createBody(post), from }));
    } else Toast.show(INCOMPLETE_MESSAGE);
    Keyboard.dismiss();
  }

  return (
    <>
      <EditorHeader
        title={BEST_SHOT_TAG}
        submitLabel="등록하기"
        isReady={isReady}
        onBack={() => askBeforeLeaving() || goBack()}
        onSubmit={submit}
      />
      <CenterModal isShow={isAsking} handleClose={stay}>
        <CafeDiscardConfirm handleLeftPress={stay} handleRightPress={discard} />
      </CenterModal>
    </>
  );
}
