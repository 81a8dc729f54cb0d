import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Keyboard } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { COMMUNITY, V7 } from '@/core/api/apiPaths';
import type { MainApiEnvelope } from '@/core/api/http';
import { useMutationApi } from '@/core/api/query';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { getStore, useAppDispatch } from '@/core/state/store';
import { handleCommunityStoreResetAction, handleInputValueChangeAction } from '@/posts/editorSlice';
import type { EditorInputs } from '@/posts/editorState';
import { FORUM_ID } from '@/posts/forums';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import type { NewPost } from '@/posts/postRequest';
import { Toast } from '@/ui/overlays/Toast';

import type { ComparedIds } from '../comparisonRecord';
import type { ComparedPair } from '../types';

const type = COMMUNITY_TOPIC_TYPE.purchasingQuestion;

export const isQuestionComplete = ({ title, budget }: EditorInputs) => Boolean(title.trim() && budget.trim());

/** A purchasing question about the pair: its sheet, its texts in the editor's slice, and its posting. */
export function useAskOwners(ids: ComparedIds, pair: ComparedPair | undefined) {
  const dispatch = useAppDispatch();
  const [isShown, setIsShown] = useState(false);
  const isSending = useRef(false);
  const { mutateAsync } = useMutationApi<Partial<MainApiEnvelope<NewPost | null>>>({
    requestConfig: { method: 'POST' },
    // Without a network the member is told at once, instead of the post going out unnoticed later.
    queryConfig: { networkMode: 'always' },
  });

  // Only other cars start the question anew. The same ones fetched again, or a failed refetch, must not.
  const shownGrades = pair?.map(({ basic_info }) => basic_info.id_cargrade).join();
  const [subject, setSubject] = useState(shownGrades);
  if (shownGrades && shownGrades !== subject) setSubject(shownGrades);

  function clearEditor(): void {
    flushPendingInputs();
    dispatch(handleCommunityStoreResetAction());
  }

  // The title is there only while the sheet is: the post editor, opened above this screen, reads the same slice.
  const startQuestion = useEffectEvent(() => {
    clearEditor();
    const value = pair?.map(({ basic_info }) => basic_info.model).join(' vs ') ?? '';
    dispatch(handleInputValueChangeAction({ target: 'title', value }));
  });
  useEffect(() => {
    if (isShown) startQuestion();
  }, [isShown, subject]);

  function close(): void {
    setIsShown(false);
    clearEditor();
  }

  async function submit(): Promise<void> {
    flushPendingInputs();
    const inputs = getStore().getState().community.inputData;
    if (!isQuestionComplete(inputs)) {
      Toast.show('모든 항목을 입력해주세요.');
      return;
    }
    if (isSending.current) return;
    isSending.current = true;
    const reply = await mutateAsync({
      url: `${V7}/${COMMUNITY}/${type}`,
      body: {
        contents: inputs.content,
        id_forum: FORUM_ID.FORUM_OF_ALL,
        price: inputs.budget,
        target1: ids.firstCompareId,
        target2: ids.secondCompareId,
        title: inputs.title,
      },
    });
    isSending.current = false;

    const contentId = reply?.message === 'OK' && reply.data?.id_contents;
    if (contentId) {
      logAction('vs_car_result_write_complete', '물어보기');
      close();
      Toast.show('게시글이 등록되었습니다.');
      navigate(COMMUNITY_DETAIL, { type, contentId, from: 'vs_result' });
    } else {
      Toast.show('오류가 발생했습니다.');
    }
    Keyboard.dismiss();
  }

  return { isShown, subject, open: () => setIsShown(true), close, submit: () => void submit() };
}
