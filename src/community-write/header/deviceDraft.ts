import { getWriter } from '@/core/session/watchMember';
import { getStore } from '@/core/state/store';
import { handleDraftSaveAction } from '@/posts/editorSlice';
import { keptWords } from '@/posts/keptWords';
import type { DraftCopies } from '@/posts/postingApi';

import { isWithin, versionOf, type Copies } from './draftVersions';
import { readForumTitle } from '../forumInfo';
import { readCopies } from '../rules/postInProgress';

/** New posts: what was being written when the app or the page ended, and what the server has not taken yet. */
export const drafts = keptWords<Copies>();
export const readDrafts = async () => Object.values(await drafts.read());

/** Edits by the ID of their post, with that post as it was, and the post of the form for photos. */
export const keptPosts = keptWords<Copies & { original?: Copies }>('edit');
export const PHOTO_POST = 'bestshot';

/** The copies that are saved now. Later ones tell that they continue them. */
export function takeCopies(): DraftCopies {
  getStore().dispatch(handleDraftSaveAction(Date.now()));
  const { community, selectionList } = readCopies();
  const forumTitle = readForumTitle(community.forumId) ?? community.forumTitle;
  return { community: { ...community, forumTitle }, selectionList };
}

/** Each post that was begun has a place of its own, named after its first saving. */
export const keepOnDevice = (draft: Copies) => drafts.keep(draft.community?.draftVersions?.[0] ?? 0, draft);

/** A visit leaves nothing new behind. If it has continued the draft from before, that is there again. */
export async function takeBack({ community }: DraftCopies, before: Copies | null): Promise<void> {
  const earlier = before?.community?.draftVersions ?? [0];
  const isOwn = (draft: Copies) =>
    community.draftVersions.includes(versionOf(draft)) && !earlier.includes(versionOf(draft));
  const own = Object.entries(await drafts.read()).filter(([, draft]) => isOwn(draft));
  if (own.length === 0) return;
  await drafts.drop(own.map(([place]) => place));
  if (before && isWithin(before, { community })) await keepOnDevice(before);
}

/** Drops the draft, and what it was continued from. */
export async function dropFromDevice(draft: Copies, writer = getWriter()): Promise<void> {
  const kept = Object.entries(await drafts.read(writer));
  const former = kept.filter(([, earlier]) => isWithin(earlier, draft)).map(([place]) => place);
  await drafts.drop(former, writer);
}
