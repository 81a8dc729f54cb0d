import { Keyboard } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { isRunning, useIsRunning } from '@/core/state/takeUnlessRunning';
import type { EditorState } from '@/posts/editorState';
import { FORUM_ID } from '@/posts/forums';
import { createTextBlock } from '@/posts/mixedContent';
import { BEST_SHOT_TAG } from '@/posts/postFacts';
import { useGoBack } from '@/ui/headers/useGoBack';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';
import { Toast } from '@/ui/overlays/Toast';

import { EditorHeader } from '../header/EditorHeader';
import { getCarTagEventData } from '../header/writeEvents';
import { getPhotoPostMarkStorage, publishPostAction } from '../postWorkers';
import { createCommunityWritePayload } from '../rules/payload';
import { hasEntries, readPostInProgress, type PostInProgress } from '../rules/postInProgress';
import { findSubmitProblem } from '../rules/submitRules';

const TOPIC = COMMUNITY_TOPIC_TYPE.bestshot;

/** Returns the required values of the form. The post can be sent if none of them is missing, empty or false. */
const getRequiredValues = ({ inputData: { title, content, brand }, imageData }: EditorState) => [
  title,
  content,
  brand,
  hasEntries(imageData),
];

const getSubmitProblem = (post: EditorState) =>
  findSubmitProblem(post, getRequiredValues(post).every(Boolean));

/** Returns the body of the request that publishes the photos on the board for all users. */
function createPhotoPostBody(post: PostInProgress) {
  const { content, mixedContent } = post.inputData;
  // This form has a separate input for the text, and the first block is empty. So put the text into that block.
  const blocks = [createTextBlock(content), ...mixedContent.slice(1)];
  const postWithText = { ...post, inputData: { ...post.inputData, mixedContent: blocks } };
  return {
    ...createCommunityWritePayload(TOPIC, postWithText, FORUM_ID.FORUM_OF_ALL),
    tag: [BEST_SHOT_TAG],
  };
}

function logSubmitTap({ inputData, carTagData }: PostInProgress): void {
  const braze = {
    created: new Date().toISOString(),
    brand: inputData.brand,
    ...getCarTagEventData(carTagData),
  };
  sendLogEvent({ braze: 'community_write_bestshot' }, { braze });
}

/** The header of `BestShotWriteScreen`. Its submit button sends the post. */
export function BestShotWriteHeader() {
  const dispatch = useAppDispatch();
  const goBack = useGoBack();
  const { from } = useRouteParams<'BestShotWrite'>();
  const isSending = useIsRunning(publishPostAction);
  const isReady = useAppSelector(({ community }) => !getSubmitProblem(community)) && !isSending;

  /** Sends the post, or shows a toast that says what is missing. */
  function submit(): void {
    const post = readPostInProgress();
    const problem = getSubmitProblem(post);
    if (problem) Toast.show(problem);
    else {
      logSubmitTap(post);
      const isAlreadySending = isRunning(publishPostAction);
      if (isAlreadySending) return;
      dispatch(publishPostAction({ type: TOPIC, body: createPhotoPostBody(post), from }));
    }
    Keyboard.dismiss();
  }

  function hasUnsavedInput(): boolean {
    const values = getRequiredValues(readPostInProgress());
    return values.some(Boolean);
  }

  /** Forgets that an earlier attempt to send this post had no answer. */
  const clearSentMark = () => getPhotoPostMarkStorage().write(null);

  return (
    <>
      <EditorHeader
        title={BEST_SHOT_TAG}
        submitLabel="등록하기"
        isReady={isReady}
        onBack={goBack}
        onSubmit={submit}
      />
      <DiscardGuard hasUnsavedInput={hasUnsavedInput} isSending={isSending} onDiscard={clearSentMark} />
    </>
  );
}
