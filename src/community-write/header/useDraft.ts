import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';

import { handleSelectionDataTempSetAction } from '@/cars/selectionListSlice';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { handleCommunityInputTempSetAction, handleCommunityStoreResetAction } from '@/posts/editorSlice';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { Popup } from '@/ui/overlays/Popup';

import { dropFromDevice, keepOnDevice } from './deviceDraft';
import { useFetchTemp, useMutateTemp, useMutateTempDelete } from './draftQueries';
import { hasChanges, type Copies } from './hasChanges';
import { readCopies } from '../rules/postInProgress';
import { hasForm } from '../rules/submitRules';

/** Whose words these are: also after the session has ended, since no screen outlives a change of member. */
function useWriter(): number | null {
  const userId = useAppSelector(({ auth }) => auth.userId);
  const [writer, setWriter] = useState(userId);
  if (userId !== null && userId !== writer) setWriter(userId);
  return writer;
}

/**
 * Offers the saved draft, once, and keeps what is written since on the device whenever the system may end the app.
 * An edit has no draft.
 */
export function useDraft(onRestore: () => void) {
  const dispatch = useAppDispatch();
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  const isExpired = useAppSelector(({ auth }) => auth.isExpired);
  const isFocused = useIsFocused();
  const writer = useWriter();
  const { data, isFetching } = useFetchTemp();
  const { mutate: send } = useMutateTemp();
  const { mutate: deleteDraft } = useMutateTempDelete();
  /** Of a draft without a form nothing could be shown. */
  const draft: Copies | null = (hasForm(data?.extra?.community?.selectedTopicType) && data?.extra) || null;
  const offered = useRef<'asking' | 'answered'>(undefined);
  const lastKept = useRef<Copies>(undefined);

  const offer = useEffectEvent(({ community = {}, selectionList }: Copies) => {
    const settle = () => {
      offered.current = 'answered';
    };
    offered.current = 'asking';
    Popup.show({
      title: '이어서 작성하시겠습니까?',
      description: '새로 작성하면 저장된 글은 삭제됩니다.',
      leftButtonTitle: '새로 작성',
      leftButtonPressed: () => deleteDraft(),
      rightButtonTitle: '이어서 작성',
      rightButtonPressed: () => {
        flushPendingInputs();
        dispatch(handleCommunityInputTempSetAction(community));
        dispatch(handleSelectionDataTempSetAction(selectionList));
        onRestore();
      },
      callbackWithPopupClose: settle,
      callbackWithBackKey: settle,
    });
  });

  // A push that opens another screen takes the question away. On the way back it is asked again.
  useEffect(() => {
    // After a logout and a login the draft is looked for anew, and what the device has kept of this visit is found.
    const mayOffer = offered.current !== 'answered' && !lastKept.current;
    if (draft && mayOffer && !isFetching && !isEditing && isFocused) offer(draft);
  }, [draft, isFetching, isEditing, isFocused]);

  const keep = useEffectEvent(() => {
    const copies = readCopies();
    const mayKeep = writer !== null && offered.current !== 'asking' && !copies.community.isEditing;
    // Kept again, an old text would replace what the member has written since in another browser tab.
    if (!mayKeep || !hasChanges(copies, draft) || !hasChanges(copies, lastKept.current)) return;
    lastKept.current = copies;
    void keepOnDevice(writer, copies);
  });

  useEffect(() => {
    const listener = AppState.addEventListener('change', (state) => {
      if (state !== 'active') keep();
    });
    return () => listener.remove();
  }, []);

  // At the login another member may sign in, and then the editor closes.
  useEffect(() => {
    if (isExpired) keep();
  }, [isExpired]);

  /** The member leaves, and comes back to this. */
  function save(): void {
    const body = readCopies();
    if (writer !== null && hasChanges(body, draft)) {
      void keepOnDevice(writer, body);
      send({ userId: writer, type: body.community.selectedTopicType, body });
    }
    dispatch(handleCommunityStoreResetAction());
  }

  /** Nothing new is left behind: the draft is again what it was before the visit. */
  function restore(): void {
    if (writer === null || !lastKept.current) return;
    void (data?.isOnDevice && draft ? keepOnDevice(writer, draft) : dropFromDevice(writer));
  }

  return { draft, canSave: writer !== null, save, restore };
}
