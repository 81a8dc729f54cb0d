import { useEffect, useEffectEvent, useRef } from 'react';

import type { SelectionListState } from '@/cars/selectionListSlice';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { getContentOwner } from '@/core/session/watchMember';
import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { isRunning } from '@/core/state/takeUnlessRunning';
import { handleCommunityStoreResetAction, handleWriteSubmitAction } from '@/posts/editorSlice';
import { FORUM_ID } from '@/posts/forums';
import { pendingInputs } from '@/posts/inputs/pendingInputs';
import type { DraftSnapshot } from '@/posts/postingApi';
import { useSaveBeforeLoss } from '@/posts/useSaveBeforeLoss';
import { useHasOpenModal } from '@/ui/overlays/OverlayHost';
import { Popup } from '@/ui/overlays/Popup';

import { hasChanges } from './hasChanges';
import {
  findOwnCopy,
  idOf,
  noteDraft,
  takeCopies,
  useFetchTemp,
  useMutateTemp,
  useMutateTempDelete,
  type Copies,
} from './memberDraft';
import { restoreCopies } from './restoreCopies';
import { useWriteParams } from '../useWriteParams';

/** The next key would answer the question. */
const isOccupied = (subject?: SelectionListState) =>
  isRunning(handleWriteSubmitAction) ||
  pendingInputs.size > 0 ||
  hasChanges(getStore().getState(), null, subject);

const PAUSE = 500;

const isOutsideCafes = (forumId: number) => forumId === 0 || forumId === FORUM_ID.FORUM_OF_ALL;

/** Where the draft goes, if that is not where the editor has been opened. */
function nameOtherPlace({ forumId, forumTitle }: NonNullable<Copies['community']>): string | undefined {
  const here = getStore().getState().community.forumId;
  // An earlier version of the app has saved it.
  if (forumId === undefined) return '쓰던 곳을 알 수 없어 지금 게시판에 등록됩니다.';
  if (forumId === here || [forumId, here].every(isOutsideCafes)) return undefined;
  if (isOutsideCafes(forumId)) return '쓰던 곳인 커뮤니티에 등록됩니다.';
  return forumTitle ? `쓰던 곳인 '${forumTitle}'에 등록됩니다.` : '쓰던 곳에 등록됩니다.';
}

function describe(draft: NonNullable<Copies['community']>): string {
  const lines = [
    draft.mayHaveArrived && '이미 등록되었을 수 있는 글입니다.',
    nameOtherPlace(draft),
    '새로 작성하면 저장된 글은 삭제됩니다.',
  ];
  return lines.filter(Boolean).join('\n');
}

/** Offers the saved draft, once, and saves what is written since whenever it may be lost. An edit has no draft. */
export function useDraft(onRestore: () => void) {
  const dispatch = useAppDispatch();
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  const isFocused = useIsScreenFocused();
  /** The question would replace a dialog, or cover a sheet. It waits for their end. */
  const isCovered = useHasOpenModal();
  const { subject } = useWriteParams();
  const { data: draft, isFetching } = useFetchTemp();
  const { mutate: saveDraft } = useMutateTemp();
  const { mutate: deleteDraft } = useMutateTempDelete();
  /** The draft was answered for, or waits for the next visit. */
  const isSettled = useRef(false);
  const isOwn = useAppSelector(({ community }) => !draft || idOf(draft) === community.draftId);

  const offer = useEffectEvent((found: Copies) => {
    const settle = () => {
      isSettled.current = true;
    };
    if (isOccupied(subject)) return settle();
    noteDraft(found);
    Popup.show({
      title: '이어서 작성하시겠습니까?',
      description: describe(found.community!),
      leftButtonTitle: '새로 작성',
      leftButtonPressed: () => deleteDraft(found),
      rightButtonTitle: '이어서 작성',
      rightButtonPressed: () => {
        restoreCopies(found);
        onRestore();
      },
      callbackWithPopupClose: settle,
    });
  });

  // A push that opens another screen takes the question away. On the way back it is asked again.
  useEffect(() => {
    if (!draft || isOwn || isSettled.current || isFetching || isEditing || !isFocused || isCovered)
      return undefined;
    // Whoever opens the editor to type has begun by then.
    const timer = setTimeout(() => offer(draft), PAUSE);
    return () => clearTimeout(timer);
  }, [draft, isOwn, isFetching, isEditing, isFocused, isCovered]);

  /** With what nobody has changed here, another device may have gone on. */
  function saveChanges(copies: DraftSnapshot): void {
    const { draftId, selectedTopicType, forumId } = copies.community;
    const saved = findOwnCopy(draftId);
    const isInPlace =
      saved?.community?.selectedTopicType === selectedTopicType && saved.community.forumId === forumId;
    saveDraft(isInPlace && !hasChanges(copies, saved) ? undefined : copies);
  }

  function keep(): void {
    if (isEditing || getContentOwner() === null) return;
    const copies = takeCopies();
    const saved = findOwnCopy(copies.community.draftId);
    if (hasChanges(copies, null, subject)) saveChanges(copies);
    else if (saved) deleteDraft(saved);
  }
  useSaveBeforeLoss(keep);

  /** The member leaves, and comes back to this. */
  function save(): void {
    saveChanges(takeCopies());
    dispatch(handleCommunityStoreResetAction());
  }

  return { draft, keep, save };
}
