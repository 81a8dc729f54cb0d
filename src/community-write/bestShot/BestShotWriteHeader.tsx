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

/** Returns the values that the form requires. An empty text or `false` means that the value is missing. */
const getRequiredValues = ({ inputData: { title, content, brand }, imageData }: EditorState) => [
  title,
  content,
  brand,
  hasEntries(imageData),
];

const getSubmitProblem = (post: EditorState) =>
  findSubmitProblem(post, getRequiredValues(post).every(Boolean));

/** Returns the body of the request that publishes the post. */
function createPhotoPostPayload(post: PostInProgress) {
  const { content, mixedContent } = post.inputData;
  // This form stores the text in `content`. The server expects the text in the first block of the body, so put it
  // there.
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

/** The header of `BestShotWriteScreen`, with the submit button. */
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
      const isSecondTap = isRunning(publishPostAction);
      if (isSecondTap) return;
      dispatch(publishPostAction({ type: TOPIC, body: createPhotoPostPayload(post), from }));
    }
    Keyboard.dismiss();
  }

  function hasUnsavedInput(): boolean {
    const values = getRequiredValues(readPostInProgress());
    return values.some(Boolean);
  }

  /** Runs when the user discards the post. Forgets that the post may have been sent without an answer. */
  const forgetUnansweredAttempt = () => getPhotoPostMarkStorage().write(null);

  return (
    <>
      <EditorHeader
        title={BEST_SHOT_TAG}
        submitLabel="등록하기"
        isReady={isReady}
        onBack={goBack}
        onSubmit={submit}
      />
      <DiscardGuard
        hasUnsavedInput={hasUnsavedInput}
        isSending={isSending}
        onDiscard={forgetUnansweredAttempt}
      />
    </>
  );
}
