import { storage } from '@/core/state/storage';
import { getStore } from '@/core/state/store';
import { handleDraftSaveAction } from '@/posts/editorSlice';
import type { DraftCopies } from '@/posts/postingApi';

import { isWithin, type Copies } from './draftVersions';
import { readCopies } from '../rules/postInProgress';

const folderOf = (userId: number) => `draft/${userId}`;

/** Each post that was begun has a place of its own, named after its first saving. */
const beginOf = ({ community }: Copies) => community?.draftVersions?.[0] ?? 0;

/** The copies that are saved now. Later ones tell that they continue them. */
export function takeCopies(): DraftCopies {
  getStore().dispatch(handleDraftSaveAction(Date.now()));
  return readCopies();
}

/**
 * Each member's drafts on this device: what was being written when the system may have ended the app, or a browser
 * the page, and what the server has not taken yet. In a browser it is written before this returns: the page may be gone then.
 */
export const keepOnDevice = (userId: number, draft: Copies, place = beginOf(draft)) =>
  storage.setItem(`${folderOf(userId)}/${place}`, JSON.stringify(draft)).catch(() => undefined);

/** By their places. An earlier version of the app had one draft, which stood in place of the folder. */
async function readPlaces(userId: number): Promise<[place: string, draft: Copies][]> {
  const folder = folderOf(userId);
  const places = (await storage.getAllKeys()).filter((key) => key === folder || key.startsWith(`${folder}/`));
  const entries = await storage.multiGet(places);
  return entries.flatMap(([place, text]) => {
    try {
      const draft: Copies | null = JSON.parse(text ?? 'null');
      return draft ? [[place, draft] as [string, Copies]] : [];
    } catch {
      return [];
    }
  });
}

export const readFromDevice = async (userId: number) =>
  (await readPlaces(userId).catch(() => [])).map(([, draft]) => draft);

/** Drops the draft, and what it was continued from. */
export async function dropFromDevice(userId: number, draft: Copies): Promise<void> {
  const places = await readPlaces(userId).catch(() => []);
  const former = places.filter(([, kept]) => isWithin(kept, draft)).map(([place]) => place);
  await storage.multiRemove(former).catch(() => undefined);
}
