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

const NONE = {
  /** Tells one question from the next. */
  count: 0,
  /** The cars that it was begun for, whatever the screen compares by now. */
  ids: {} as ComparedIds,
  proposedTitle: '',
  title: '',
  budget: '',
  content: '',
};

export type Question = typeof NONE;

const pairOf = ({ firstCompareId, secondCompareId }: ComparedIds) => `${firstCompareId} ${secondCompareId}`;
const markOf = ({ ids }: Question) => createDeviceMark(`question/${pairOf(ids)}`);

export const isQuestionComplete = ({ title, budget }: Question) => Boolean(title.trim() && budget.trim());

const isBegun = ({ title, proposedTitle, budget, content }: Question) =>
  Boolean(budget || content || (title && title !== proposedTitle));

const showPost = ({ id_contents: contentId }: CreatedPost) =>
  push(COMMUNITY_DETAIL, { type, contentId, from: 'vs_result' });

/** A purchasing question about the pair: its sheet, what is typed there, and its posting. */
export function useAskOwners(ids: ComparedIds, pair: ComparedPair | undefined) {
  const dispatch = useAppDispatch();
  const navigation = useScreenNavigation<'CarMatch'>();
  const discard = useDiscardConfirm();
  const [isShown, setIsShown] = useState(false);
  const [question, setQuestion] = useState(NONE);
  // A tap reads the last syllables before the next render has them.
  const typed = useRef(NONE);

  function change(changes: Partial<Question>): void {
    typed.current = { ...typed.current, ...changes };
    setQuestion(typed.current);
  }

  /** By the writer. Nothing is left of what may have arrived once it is emptied. */
  function edit(changes: Partial<Question>): void {
    change(changes);
    if (!isBegun(typed.current)) dropMark();
  }

  function dropMark(): void {
    void markOf(typed.current).write(null);
  }

  function readTyped(): Question {
    flushPendingInputs();
    return typed.current;
  }

  function open(): void {
    const title = pair?.map(({ basic_info }) => basic_info.model).join(' vs ') ?? '';
    change({ ...NONE, count: question.count + 1, ids, proposedTitle: title, title });
    ownPostTracker.prepare();
    setIsShown(true);
  }

  function hide(): void {
    typed.current = NONE;
    setIsShown(false);
  }

  async function post(): Promise<void> {
    const asked = readTyped();
    if (!isQuestionComplete(asked)) {
      Toast.show('모든 항목을 입력해주세요.');
      return;
    }
    Keyboard.dismiss();
    const body = {
      contents: asked.content,
      id_forum: FORUM_ID.FORUM_OF_ALL,
      price: asked.budget,
      target1: asked.ids.firstCompareId,
      target2: asked.ids.secondCompareId,
      title: asked.title,
    };
    const sent = await sendPost({ type, body }, markOf(asked));
    logAction('vs_car_result_write_complete', '물어보기');
    Toast.show('게시글이 등록되었습니다.');
    dispatch(postChangeAction({}));
    // Its sheet may have been closed meanwhile, or a push have opened another screen.
    if (typed.current.count !== asked.count) return;
    hide();
    if (navigation.isFocused()) showPost(sent);
  }

  const nameLeft = () => (typed.current === NONE || !navigation.isFocused()) && '게시글';
  const { isSending, send: submit } = useSending(
    post,
    undefined,
    { itemLabel: '글이', openFound: showPost },
    nameLeft,
  );

  const isWriting = () => isShown && isBegun(readTyped());

  function ask(leave: () => void): boolean {
    const isDue = isWriting();
    if (isDue)
      discard.ask(() => {
        dropMark();
        leave();
      });
    return isDue;
  }

  useLeaveGuard({ hasUnsavedInput: isWriting, isSending, ask });

  function close(): void {
    if (isSending || !ask(hide)) hide();
  }

  return { question, isShown, isSending, confirm: discard.dialog, open, change: edit, close, submit };
}
