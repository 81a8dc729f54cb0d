import { useEffect, useEffectEvent, useRef, type RefObject } from 'react';

import { getWriter } from '@/core/session/watchMember';
import { storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';

import type { Copies } from './draftVersions';
import { hasChanges } from './hasChanges';
import { restoreCopies } from './restoreCopies';
import { useBeforeLoss } from './useBeforeLoss';
import { readCopies } from '../rules/postInProgress';
import { useWriteParams } from '../useWriteParams';

const placeOf = (postId: unknown) => `draft/edit/${getWriter()}/${String(postId)}`;

export const keepEdit = (postId: unknown, copies: Copies) =>
  void storage.setItem(placeOf(postId), JSON.stringify(copies)).catch(() => undefined);

/** What its writer had changed in the post when the app or the page ended. */
export async function readKeptEdit(postId: unknown): Promise<Copies | null> {
  try {
    return JSON.parse((await storage.getItem(placeOf(postId))) ?? 'null');
  } catch {
    return null;
  }
}

/** Keeps an edit on the device until it is sent or discarded, and goes on with it when the post is edited again. */
export function useKeptEdit(original: RefObject<Copies | null>, onRestore: () => void): void {
  const { editedId } = useWriteParams();
  const lastKept = useRef<Copies>(undefined);

  useBeforeLoss(() => {
    const copies = readCopies();
    if (!copies.community.isEditing || !hasChanges(copies, lastKept.current ?? original.current)) return;
    lastKept.current = copies;
    keepEdit(editedId, copies);
  });

  const goOn = useEffectEvent((kept: Copies) => {
    lastKept.current = kept;
    restoreCopies(kept);
    onRestore();
  });

  useEffect(() => {
    if (!getStore().getState().community.isEditing) return undefined;
    const place = placeOf(editedId);
    let isOpen = true;
    void readKeptEdit(editedId).then((kept) => {
      if (kept && isOpen) goOn(kept);
    });
    return () => {
      isOpen = false;
      // Sent or discarded. For another member the editor closes too, and then this waits for its writer.
      if (placeOf(editedId) === place) storage.removeItem(place).catch(() => undefined);
    };
  }, [editedId]);
}
