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
import { createPhotoPostMark, publishPostAction } from '../postWorkers';
import { createCommunityWritePayload } from '../rules/payload';
import { hasEntries, readPostInProgress, type PostInProgress } from '../rules/postInProgress';
import { findSubmitProblem } from '../rules/submitRules';

const TOPIC = COMMUNITY_TOPIC_TYPE.bestshot;

/** The post can be sent if each of these values is truthy. */
const getRequiredInputs = ({ inputData: { title, content, brand }, imageData }: EditorState) => [
  title,
  content,
  brand,
  hasEntries(imageData),
];

const getSubmitProblem = (post: EditorState) =>
  findSubmitProblem(post, getRequiredInputs(post).every(Boolean));

/**
 * Returns the body of the request. The result is a normal post on the board for all users. Its text is the first block,
 * and the photos follow.
 */
function createRequestBody(post: PostInProgress) {
  const { content, mixedContent } = post.inputData;
  const inputData = { ...post.inputData, mixedContent: [createTextBlock(content), ...mixedContent.slice(1)] };
  return {
    ...createCommunityWritePayload(TOPIC, { ...post, inputData }, FORUM_ID.FORUM_OF_ALL),
    tag: [BEST_SHOT_TAG],
  };
}

/** The header of `BestShotWriteScreen`. Its submit button sends the post. */
export function BestShotWriteHeader() {
  const dispatch = useAppDispatch();
  const goBack = useGoBack();
  const { from } = useRouteParams<'BestShotWrite'>();
  const isSending = useIsRunning(publishPostAction);
  const isReady = useAppSelector(({ community }) => !getSubmitProblem(community)) && !isSending;

  function submit(): void {
    const post = readPostInProgress();
    const problem = getSubmitProblem(post);
    if (problem) Toast.show(problem);
    else {
      const braze = {
        created: new Date().toISOString(),
        brand: post.inputData.brand,
        ...getCarTagEventData(post.carTagData),
      };
      sendLogEvent({ braze: 'community_write_bestshot' }, { braze });
      if (isRunning(publishPostAction)) return;
      dispatch(publishPostAction({ type: TOPIC, body: createRequestBody(post), from }));
    }
    Keyboard.dismiss();
  }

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
        hasUnsavedInput={() => getRequiredInputs(readPostInProgress()).some(Boolean)}
        isSending={isSending}
        onDiscard={() => createPhotoPostMark().write(null)}
      />
    </>
  );
}
