import { useRef, useState } from 'react';
import { Keyboard } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { createDeviceMark } from '@/core/api/sending';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { useLeaveGuard } from '@/core/navigation/leaveGuard';
import { push } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';
import { FORUM_ID } from '@/posts/forums';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { postChangeAction } from '@/posts/postChange';
import type { CreatedPost } from '@/posts/postRequest';
import { ownPostTracker, sendPost } from '@/posts/sendPost';
import { useDiscardConfirm } from '@/ui/modals/DiscardGuard';
import { Toast } from '@/ui/overlays/Toast';
import { useSending } from '@/ui/overlays/useSending';

import type { ComparedIds } from '../comparisonRecord';
import type { ComparedPair } from '../types';

const type = COMMUNITY_TOPIC_TYPE.purchasingQuestion;

const EMPTY_QUESTION = {
  /** Identifies the question. Every question that the user begins gets the next number. */
  count: 0,
  /** The cars that the question is about. The screen may compare other cars by the time the question is sent. */
  ids: {} as ComparedIds,
  proposedTitle: '',
  title: '',
  budget: '',
  content: '',
};

export type Question = typeof EMPTY_QUESTION;

/**
 * Returns a mark that is stored on the device. While the mark is set, a question about these cars has been sent, but
 * the server has not answered. So the post may exist already.
 */
const getPendingQuestionMark = ({ ids: { firstCompareId, secondCompareId } }: Question) =>
  createDeviceMark(`question/${firstCompareId} ${secondCompareId}`);

export const isQuestionComplete = ({ title, budget }: Question) => Boolean(title.trim() && budget.trim());

/** True if the user has typed anything. The proposed title doesn't count. */
const hasInput = ({ title, proposedTitle, budget, content }: Question) =>
  Boolean(budget || content || (title && title !== proposedTitle));

const openCreatedPost = ({ id_contents: contentId }: CreatedPost) =>
  push(COMMUNITY_DETAIL, { type, contentId, from: 'vs_result' });

/**
 * Lets the user ask the owners of the two cars for advice. The question is written in a sheet above the comparison, and
 * is published as a post in the community.
 */
export function useAskOwners(ids: ComparedIds, pair: ComparedPair | undefined) {
  const dispatch = useAppDispatch();
  const navigation = useScreenNavigation<'CarMatch'>();
  const discardDialog = useDiscardConfirm();
  const [isShown, setIsShown] = useState(false);
  const [question, setQuestion] = useState(EMPTY_QUESTION);
  /** The same as `question`, but a ref: the user may tap before the next render, and the latest input must be sent. */
  const latestQuestion = useRef(EMPTY_QUESTION);

  function updateQuestion(changes: Partial<Question>): void {
    latestQuestion.current = { ...latestQuestion.current, ...changes };
    setQuestion(latestQuestion.current);
  }

  function handleInput(changes: Partial<Question>): void {
    updateQuestion(changes);
    // After the user has emptied the form, the next input is a new question. The mark is about the earlier question.
    if (!hasInput(latestQuestion.current)) clearPendingQuestionMark();
  }

  function clearPendingQuestionMark(): void {
    void getPendingQuestionMark(latestQuestion.current).write(null);
  }

  /** Returns the question with everything that the user has typed, also if React has not rendered the last letters. */
  function readLatestQuestion(): Question {
    flushPendingInputs();
    return latestQuestion.current;
  }

  /** Opens the sheet with a new question. Its proposed title has the names of both models. */
  function open(): void {
    const title = pair?.map(({ basic_info }) => basic_info.model).join(' vs ') ?? '';
    updateQuestion({ ...EMPTY_QUESTION, count: question.count + 1, ids, proposedTitle: title, title });
    // Loads which posts the member has. If the server's answer gets lost, the app can find out if the post was created.
    ownPostTracker.prepare();
    setIsShown(true);
  }

  function discardAndHide(): void {
    latestQuestion.current = EMPTY_QUESTION;
    setIsShown(false);
  }

  /** Publishes the question. The new post opens afterwards, unless the user has closed the sheet or left the screen. */
  async function post(): Promise<void> {
    const sentQuestion = readLatestQuestion();
    if (!isQuestionComplete(sentQuestion)) {
      Toast.show('모든 항목을 입력해주세요.');
      return;
    }
    Keyboard.dismiss();
    const body = {
      contents: sentQuestion.content,
      id_forum: FORUM_ID.FORUM_OF_ALL,
      price: sentQuestion.budget,
      target1: sentQuestion.ids.firstCompareId,
      target2: sentQuestion.ids.secondCompareId,
      title: sentQuestion.title,
    };
    const createdPost = await sendPost({ type, body }, getPendingQuestionMark(sentQuestion));
    logAction('vs_car_result_write_complete', '물어보기');
    Toast.show('게시글이 등록되었습니다.');
    dispatch(postChangeAction({}));
    const isStillShown = latestQuestion.current.count === sentQuestion.count;
    if (!isStillShown) return;
    discardAndHide();
    if (navigation.isFocused()) openCreatedPost(createdPost);
  }

  /** The toast about a failure begins with this label ("post") if the user no longer sees the question. */
  function getLabelAfterLeaving(): string | false {
    const isQuestionHidden = latestQuestion.current === EMPTY_QUESTION || !navigation.isFocused();
    return isQuestionHidden && '게시글';
  }
  const { isSending, send: submit } = useSending(
    post,
    undefined,
    { itemLabel: '글이', openFound: openCreatedPost },
    getLabelAfterLeaving,
  );

  const hasUnsavedInput = () => isShown && hasInput(readLatestQuestion());

  /**
   * Asks the user if the written question may be discarded, and calls `leave` if the user agrees. Returns false, and
   * asks nothing, if the user has not written anything.
   */
  function askBeforeDiscarding(leave: () => void): boolean {
    if (!hasUnsavedInput()) return false;
    discardDialog.ask(() => {
      clearPendingQuestionMark();
      leave();
    });
    return true;
  }

  useLeaveGuard({ hasUnsavedInput, isSending, ask: askBeforeDiscarding });

  function close(): void {
    const isAsked = !isSending && askBeforeDiscarding(discardAndHide);
    if (!isAsked) discardAndHide();
  }

  return {
    question,
    isShown,
    isSending,
    discardDialog: discardDialog.dialog,
    open,
    handleInput,
    close,
    submit,
  };
}
