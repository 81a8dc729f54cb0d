import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { isRunning } from '@/core/state/takeOne';
import { handleCommunityStoreResetAction, handleWriteSubmitAction } from '@/posts/editorSlice';
import { pendingInputs } from '@/posts/inputs/pendingInputs';
import { hasFocusedField } from '@/ui/keyboard/focusedField';
import { Popup } from '@/ui/overlays/Popup';

import { dropFromDevice, keepOnDevice, takeCopies } from './deviceDraft';
import { useFetchTemp, useMutateTemp, useMutateTempDelete } from './draftQueries';
import { isWithin, type Copies } from './draftVersions';
import { hasChanges } from './hasChanges';
import { restoreCopies } from './restoreCopies';
import { useBeforeLoss } from './useBeforeLoss';
import { readCopies } from '../rules/postInProgress';
import { hasForm } from '../rules/submitRules';

/** Whose words these are: also after the session has ended, since no screen outlives a change of member. */
function useWriter(): number | null {
  const userId = useAppSelector(({ auth }) => auth.userId);
  const [writer, setWriter] = useState(userId);
  if (userId !== null && userId !== writer) setWriter(userId);
  return writer;
}

/** Someone who types would answer a question with the next key. It also waits for a post on its way. */
function isOccupied(): boolean {
  const { community, selectionList } = getStore().getState();
  const isTyping = pendingInputs.size > 0 || hasChanges({ community, selectionList });
  return isRunning(handleWriteSubmitAction) || (isTyping && hasFocusedField());
}

const LOOK_AGAIN = 500;

/** Not at once: whoever opens the editor to type has then begun. Gives what calls the action off. */
function inPause(action: () => void): () => void {
  const timer = setInterval(() => {
    if (isOccupied()) return;
    clearInterval(timer);
    action();
  }, LOOK_AGAIN);
  return () => clearInterval(timer);
}

/**
 * Offers the saved draft, once, and keeps what is written since on the device whenever the system may end the app.
 * An edit has no draft.
 */
export function useDraft(onRestore: () => void) {
  const dispatch = useAppDispatch();
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  const isFocused = useIsFocused();
  const writer = useWriter();
  const { data, isFetching } = useFetchTemp();
  const { mutate: send } = useMutateTemp();
  const { mutate: deleteDraft } = useMutateTempDelete();
  /** Of a draft without a form nothing could be shown. */
  const draft: Copies | null = hasForm(data?.community?.selectedTopicType) ? data : null;
  const isAnswered = useRef(false);
  const lastKept = useRef<Copies>(undefined);

  const offer = useEffectEvent((found: Copies) => {
    const isBegun = hasChanges(readCopies());
    const settle = () => {
      isAnswered.current = true;
    };
    const outcome = isBegun
      ? '이어서 작성하면 지금 쓰신 글은 임시저장됩니다.'
      : '새로 작성하면 저장된 글은 삭제됩니다.';
    Popup.show({
      title: '이어서 작성하시겠습니까?',
      description: found.community?.mayHaveArrived
        ? `이미 등록되었을 수 있는 글입니다.\n${outcome}`
        : outcome,
      leftButtonTitle: isBegun ? '지금 글 쓰기' : '새로 작성',
      leftButtonPressed: () => isBegun || deleteDraft(found),
      rightButtonTitle: '이어서 작성',
      rightButtonPressed: () => {
        if (isBegun && writer !== null) void keepOnDevice(writer, takeCopies());
        restoreCopies(found);
        onRestore();
      },
      callbackWithPopupClose: settle,
      callbackWithBackKey: settle,
    });
  });

  // A push that opens another screen takes the question away. On the way back it is asked again.
  useEffect(() => {
    // After a logout and a login the draft is looked for anew, and what the device has kept of this visit is found.
    const mayOffer = !isAnswered.current && readCopies().community.draftVersions.length === 0;
    if (!draft || !mayOffer || isFetching || isEditing || !isFocused) return undefined;
    return inPause(() => offer(draft));
  }, [draft, isFetching, isEditing, isFocused]);

  useBeforeLoss(() => {
    const copies = readCopies();
    if (writer === null || copies.community.isEditing) return;
    // Kept again, an old text would replace what the member has written since in another browser tab.
    if (!hasChanges(copies, draft) || !hasChanges(copies, lastKept.current)) return;
    lastKept.current = takeCopies();
    void keepOnDevice(writer, lastKept.current);
  });

  /** The member leaves, and comes back to this. */
  function save(): void {
    if (writer !== null && hasChanges(readCopies(), draft)) {
      const body = takeCopies();
      void keepOnDevice(writer, body);
      send({ userId: writer, type: body.community.selectedTopicType, body });
    }
    dispatch(handleCommunityStoreResetAction());
  }

  /** Nothing new is left behind: the draft is again what it was before the visit. */
  async function restore(): Promise<void> {
    const kept = readCopies();
    if (writer === null || kept.community.draftVersions.length === 0) return;
    await dropFromDevice(writer, kept);
    if (draft && isWithin(draft, kept)) await keepOnDevice(writer, draft);
  }

  return { draft, canSave: writer !== null, save, restore };
}
