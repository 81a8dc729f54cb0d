import { getWriter } from '@/core/session/watchMember';
import { getStore } from '@/core/state/store';
import { handleDraftSaveAction } from '@/posts/editorSlice';
import { keptWords } from '@/posts/keptWords';
import type { DraftCopies } from '@/posts/postingApi';

import { isWithin, type Copies } from './draftVersions';
import { readCopies } from '../rules/postInProgress';
import { hasForm } from '../rules/submitRules';

/** New posts: what was being written when the app or the page ended, and what the server has not taken yet. */
export const drafts = keptWords<Copies>();

/** By the ID of the post, with the post as the edit found it. */
export const edits = keptWords<Copies & { original?: Copies }>('edit');

/** The place of the one post that the form for photos goes on with. It has no topic, and is never offered elsewhere. */
export const PHOTO_POST = 'bestshot';

export const hasTopic = ({ community }: Copies) => hasForm(community?.selectedTopicType);

/** The copies that are saved now. Later ones tell that they continue them. */
export function takeCopies(): DraftCopies {
  getStore().dispatch(handleDraftSaveAction(Date.now()));
  return readCopies();
}

/** Each post that was begun has a place of its own, named after its first saving. */
export const keepOnDevice = (draft: Copies) =>
  drafts.keep(hasTopic(draft) ? (draft.community?.draftVersions?.[0] ?? 0) : PHOTO_POST, draft);

/** Drops the draft, and what it was continued from. */
export async function dropFromDevice(draft: Copies, writer = getWriter()): Promise<void> {
  const kept = Object.entries(await drafts.read(writer));
  const former = kept.filter(([, earlier]) => isWithin(earlier, draft)).map(([place]) => place);
  await drafts.drop(former, writer);
}
