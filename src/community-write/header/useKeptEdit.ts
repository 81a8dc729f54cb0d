import { useEffect, useEffectEvent, useRef } from 'react';

import { createDraftStorage } from '@/posts/draftStorage';
import { useSaveBeforeLoss } from '@/posts/useSaveBeforeLoss';

import { hasChanges } from './hasChanges';
import type { Copies } from './memberDraft';
import { restoreCopies } from './restoreCopies';
import { readCopies } from '../rules/postInProgress';
import { useIsSendingPost } from '../useIsSendingPost';

/** By the ID of their post, until they are sent or discarded. */
export const keptEdits = createDraftStorage<Copies>('draft/edit');

/** An edit is no draft: it is kept on this device alone, and goes on where the app or the page has ended. */
export function useKeptEdit(id: number | undefined, original: Copies | undefined, onRestore: () => void) {
  /** As this page has kept or found it. */
  const latest = useRef<Copies>(undefined);

  const goOn = useEffectEvent(async (postId: number) => {
    const kept = (await keptEdits.read())[postId];
    if (!kept) return;
    latest.current = kept;
    restoreCopies(kept);
    onRestore();
  });
  useEffect(() => {
    if (id && original) void goOn(id);
  }, [id, original]);

  // Whoever leaves it on its way neither sends nor discards it.
  useSaveBeforeLoss(() => {
    if (!id || !original) return;
    const copies = readCopies();
    // Another tab may have sent it since.
    if (!hasChanges(copies, latest.current ?? original)) return;
    latest.current = copies;
    void (hasChanges(copies, original) ? keptEdits.save(id, copies) : keptEdits.remove([id]));
  }, useIsSendingPost());
}
