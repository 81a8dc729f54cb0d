import { useMutation } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';

import { getStore } from '@/core/state/store';
import { fetchCommunityDetailData, type PostKey } from '@/posts/communityDetailApi';
import { withMixedContent } from '@/posts/communityDetailSlice';
import { useKeptForm } from '@/posts/useKeptForm';
import { Popup } from '@/ui/overlays/Popup';

import { getPrefillActions } from './editPrefill';
import { edits } from '../header/deviceDraft';
import type { Copies } from '../header/draftVersions';
import { hasChanges } from '../header/hasChanges';
import { restoreCopies } from '../header/restoreCopies';
import { readCopies } from '../rules/postInProgress';
import { useIsSendingPost } from '../useIsSendingPost';
import { useWriteParams } from '../useWriteParams';

const fetchPost = async (post: PostKey) => withMixedContent(await fetchCommunityDetailData(post));

const askWhichOne = (restore: () => void) =>
  new Promise<void>((goOn) =>
    Popup.show({
      title: '게시글이 그동안 변경되었습니다.',
      description: '어느 글을 이어서 수정하시겠습니까?',
      leftButtonTitle: '게시된 글',
      leftButtonPressed: goOn,
      rightButtonTitle: '수정하던 글',
      rightButtonPressed: () => {
        restore();
        goOn();
      },
    }),
  );

/** Loads the post that is edited into the editor, and goes on with what its writer has changed in it before. */
export function useEdit(onFill: () => void) {
  const { editedType: type, editedId: id } = useWriteParams();
  const isSending = useIsSendingPost();
  const [original, setOriginal] = useState<Copies>();
  // No query: that would load anew beneath what is being changed.
  const { mutate, isError } = useMutation({ mutationFn: fetchPost });

  const load = () =>
    mutate(
      { type, id },
      {
        onSuccess: (post) => {
          getPrefillActions(post).forEach(getStore().dispatch);
          setOriginal(readCopies());
          onFill();
        },
      },
    );
  const loadFirst = useEffectEvent(load);
  useEffect(() => {
    if (id) loadFirst();
  }, [id]);

  useKeptForm(edits, {
    place: original && id,
    read: () => {
      const copies = readCopies();
      return hasChanges(copies, original) ? { ...copies, original } : undefined;
    },
    restore: (kept) => {
      const goOn = () => {
        restoreCopies(kept);
        onFill();
      };
      // An edit whose answer was lost may have arrived.
      if (!hasChanges(kept, original)) return undefined;
      return hasChanges(kept.original ?? {}, original) ? askWhichOne(goOn) : goOn();
    },
    isSending,
  });

  return { original, loading: id && !original ? { isError, refetch: load } : undefined };
}
