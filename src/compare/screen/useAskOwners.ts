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
  /** 1 for the first question that the user begins on this screen, 2 for the second, and so on. */
  count: 0,
  /** The cars that the question is about. The screen may show other cars before the question has been sent. */
  ids: {} as ComparedIds,
  proposedTitle: '',
  title: '',
  budget: '',
  content: '',
};

export type Question = typeof EMPTY_QUESTION;

/**
 * Returns access to a flag on the device. The flag is set while the app has sent a question, but has no response from
 * the server. If it is still set before the next attempt, the question may have been published already.
 */
const getUnconfirmedFlag = ({ ids: { firstCompareId, secondCompareId } }: Question) =>
  createDeviceMark(`question/${firstCompareId} ${secondCompareId}`);

export const isQuestionComplete = ({ title, budget }: Question) => Boolean(title.trim() && budget.trim());

/** True if the user has typed anything. The title that the app has proposed doesn't count. */
const hasInput = ({ title, proposedTitle, budget, content }: Question) =>
  Boolean(budget || content || (title && title !== proposedTitle));

const openCreatedPost = ({ id_contents: contentId }: CreatedPost) =>
  push(COMMUNITY_DETAIL, { type, contentId, from: 'vs_result' });

/** Lets the user ask the owners of the two cars for advice. The question is published as a post in the community. */
export function useAskOwners(ids: ComparedIds, pair: ComparedPair | undefined) {
  const dispatch = useAppDispatch();
  const navigation = useScreenNavigation<'CarMatch'>();
  const discardDialog = useDiscardConfirm();
  const [isShown, setIsShown] = useState(false);
  const [question, setQuestion] = useState(EMPTY_QUESTION);
  /** The same question, but always up to date: the user may send it before React has rendered the last input. */
  const latestQuestion = useRef(EMPTY_QUESTION);

  function updateQuestion(changes: Partial<Question>): void {
    latestQuestion.current = { ...latestQuestion.current, ...changes };
    setQuestion(latestQuestion.current);
  }

  function handleInput(changes: Partial<Question>): void {
    updateQuestion(changes);
    // If the user has emptied the form, the next input is a new question, which was never sent.
    if (!hasInput(latestQuestion.current)) clearUnconfirmedFlag();
  }

  function clearUnconfirmedFlag(): void {
    void getUnconfirmedFlag(latestQuestion.current).write(null);
  }

  /** Returns the question with all input, even if React has not rendered the last letters yet. */
  function readLatestQuestion(): Question {
    flushPendingInputs();
    return latestQuestion.current;
  }

  /** Opens the sheet with a new question. The app proposes a title with the names of both models. */
  function open(): void {
    const title = pair?.flatMap(({ basic_info }) => basic_info.model || []).join(' vs ') ?? '';
    updateQuestion({ ...EMPTY_QUESTION, count: question.count + 1, ids, proposedTitle: title, title });
    // Remember which posts the member already has. If the response to the new post gets lost, the app can then find out
    // if the server has created it.
    ownPostTracker.prepare();
    setIsShown(true);
  }

  function discardAndHide(): void {
    latestQuestion.current = EMPTY_QUESTION;
    setIsShown(false);
  }

  /** Publishes the question, and then opens the new post. */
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
    const createdPost = await sendPost({ type, body }, getUnconfirmedFlag(sentQuestion));
    logAction('vs_car_result_write_complete', '물어보기');
    Toast.show('게시글이 등록되었습니다.');
    dispatch(postChangeAction({}));
    // Meanwhile, the user may have closed the sheet, or may have begun another question.
    const isSentQuestionShown = latestQuestion.current.count === sentQuestion.count;
    if (!isSentQuestionShown) return;
    discardAndHide();
    if (navigation.isFocused()) openCreatedPost(createdPost);
  }

  /** If the user no longer sees the question, a toast about a failure begins with "[게시글]" (post). */
  function getFailureToastLabel(): string | false {
    const isQuestionHidden = latestQuestion.current === EMPTY_QUESTION || !navigation.isFocused();
    return isQuestionHidden ? '게시글' : false;
  }
  const { isSending, send: submit } = useSending(
    post,
    undefined, // This stands for the default text of the toast.
    { item: 'post', openFound: openCreatedPost },
    getFailureToastLabel,
  );

  const hasUnsavedInput = () => isShown && hasInput(readLatestQuestion());

  /** Asks if the question may be discarded. If the user agrees, calls `leave`. Returns false if nothing was asked. */
  function askBeforeDiscarding(leave: () => void): boolean {
    if (!hasUnsavedInput()) return false;
    discardDialog.ask(() => {
      clearUnconfirmedFlag();
      leave();
    });
    return true;
  }

  useLeaveGuard({ hasUnsavedInput, isSending, ask: askBeforeDiscarding });

  function close(): void {
    // A question that is already being sent would not be lost, so the sheet closes without asking.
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
