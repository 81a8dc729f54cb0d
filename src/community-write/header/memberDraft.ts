import { useMutation, useQuery } from '@tanstack/react-query';
import { useId } from 'react';

import { asBackgroundRequest } from '@/core/api/http';
import { noAutomaticRefetch, queryClient } from '@/core/api/query';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getSignedInMember, getContentOwner } from '@/core/session/watchMember';
import { getStore } from '@/core/state/store';
import { isRunning } from '@/core/state/takeUnlessRunning';
import { createDraftStorage } from '@/posts/draftStorage';
import { handleWriteSubmitAction } from '@/posts/editorSlice';
import { deleteTemp, fetchTemp, saveTemp, type CommunityDraft, type DraftSnapshot } from '@/posts/postingApi';

import { readForumTitle } from '../forumInfo';
import { readCopies } from '../rules/postInProgress';
import { hasForm } from '../rules/submitRules';

export type Copies = NonNullable<CommunityDraft['extra']>;

const queryKey = ['get/temp'];

/**
 * A member has one draft, on the server. What that has yet to take or to drop waits on the device, by its ID: a page may
 * end, or a line die, before it answers. An earlier version of the app has left drafts without an ID in their text.
 */
const waiting = createDraftStorage<Copies>('draft', (copies, place) => ({
  ...copies,
  community: { ...copies.community, draftId: Number(place) },
}));

export const idOf = ({ community }: Copies) => community?.draftId ?? 0;

/** Only its ID is left, until the server has dropped it too. */
const isDropped = ({ community }: Copies) => !community?.inputData;

/** Only its end tells whether a post is a draft. */
const isOnItsWay = ({ community }: Copies) =>
  !!community?.mayHaveArrived && isRunning(handleWriteSubmitAction);

export function takeCopies(): DraftSnapshot {
  const { community, selectionList } = readCopies();
  const forumTitle = readForumTitle(community.forumId) ?? community.forumTitle;
  return { community: { ...community, forumTitle }, selectionList };
}

const timeOf = ({ community }: Copies = {}) => community?.savedAt ?? 0;

/** What this page has kept last of each draft, or offered. */
const own = new Map<number, Copies>();

/** Its writer goes on with it, or discards it. */
export const noteDraft = (draft: Copies) => void own.set(idOf(draft), draft);

/** By itself it is for a post on its way. */
export function keepDraft(draft: Copies): Promise<void> {
  const id = idOf(draft);
  // It is later than what it continues, also where the clock of the other device was fast.
  const savedAt = Math.max(Date.now(), timeOf(own.get(id)) + 1);
  const kept = { ...draft, community: { ...draft.community, savedAt } };
  own.set(id, kept);
  return waiting.save(id, kept);
}

export function findOwnCopy(id: number): Copies | undefined {
  const copy = own.get(id);
  return copy && !isDropped(copy) ? copy : undefined;
}

const isSame = (one: Copies | undefined, other: Copies) => JSON.stringify(one) === JSON.stringify(other);

/** Another tab may have sent the same draft, and not know either whether it has arrived. */
export async function findOtherMark(id: number) {
  const other = (await waiting.read())[id];
  return other && !isSame(own.get(id), other) ? other.community?.mayHaveArrived : null;
}

const readFromServer = async () => (await asBackgroundRequest(fetchTemp)).data?.data?.extra;

/** Another draft on the server stays there until its writer has answered for it. This one waits for that. */
async function deliver(newest?: number): Promise<void> {
  const writer = getContentOwner();
  const kept = Object.values(await waiting.read(writer)).filter((draft) => !isOnItsWay(draft));
  if (kept.length === 0 || writer !== getSignedInMember()) return;
  let onServer = await readFromServer();
  // What goes makes room for what comes.
  for (const draft of [...kept.filter(isDropped), ...kept.filter((one) => !isDropped(one))]) {
    const id = idOf(draft);
    const isThere = !!onServer && idOf(onServer) === id;
    if (writer !== getSignedInMember()) return;
    if (onServer && !isThere && !isDropped(draft)) continue;
    // With one that had to wait, another device may have gone on.
    if (id === newest || timeOf(draft) >= timeOf(isThere ? onServer : undefined)) {
      if (!isDropped(draft)) {
        const { selectedTopicType = 0 } = draft.community!;
        await asBackgroundRequest(() => saveTemp(selectedTopicType, draft as DraftSnapshot));
        onServer = draft;
      } else if (isThere) {
        await asBackgroundRequest(deleteTemp);
        onServer = undefined;
      }
    }
    // A later text waits for the next delivery, also one that is still being written to the device.
    const { [id]: kept } = await waiting.read(writer);
    if (isSame(kept, draft) && timeOf(own.get(id)) <= timeOf(draft)) await waiting.remove([id], writer);
  }
}

let delivery = Promise.resolve();

/** One follows the other, or the earlier could arrive last. What fails goes out with the next one. */
const deliverNext = (newest?: number) =>
  (delivery = delivery.then(() => deliver(newest)).catch(() => undefined));

/** Without a draft, what waits goes out. */
async function saveDraft(draft?: DraftSnapshot): Promise<void> {
  if (draft) await keepDraft(draft);
  await deliverNext(draft && idOf(draft));
}

/** Discarded, or published. */
export async function dropDraft(draft: Copies): Promise<void> {
  await keepDraft({ community: { draftId: idOf(draft) } });
  // An editor that has opened until now may have found it, or be looking.
  void queryClient.resetQueries({ queryKey });
  await deliverNext(idOf(draft));
}

/** In milliseconds. */
const HEAD_START = 500;

/** The newest on the device, or that of the server. The post in the open editor is none to go on with. */
async function findDraft(): Promise<Copies | null> {
  const isOffered = (draft: Copies) =>
    hasForm(draft.community?.selectedTopicType) && idOf(draft) !== getStore().getState().community.draftId;
  const delivered = deliverNext();
  // Another device may have gone on with what waits here. Nobody waits for a slow server to tell.
  await Promise.race([delivered, new Promise((goOn) => setTimeout(goOn, HEAD_START))]);
  const onDevice = Object.values(await waiting.read())
    .filter((draft) => !isDropped(draft) && !isOnItsWay(draft) && isOffered(draft))
    .sort((one, other) => timeOf(one) - timeOf(other));
  if (onDevice.length > 0) return onDevice.at(-1)!;
  await delivered;
  const onServer = await readFromServer();
  const isGone = onServer && (await waiting.read())[idOf(onServer)];
  return onServer && !isGone && isOffered(onServer) ? onServer : null;
}

/** Null while it loads and after a failure. Each visit asks once. */
export function useFetchTemp() {
  const visit = useId();
  const isLoggedIn = useIsLoggedIn();
  const { data, isError, isFetching } = useQuery({
    queryKey: [...queryKey, visit],
    queryFn: findDraft,
    // A visitor's request would be refused, and that would replace the login that has just opened.
    enabled: isLoggedIn,
    networkMode: 'always',
    staleTime: Infinity,
    gcTime: 0,
    ...noAutomaticRefetch,
    // Its question disturbs nobody who has begun to type.
    refetchOnReconnect: true,
  });
  return { data: (isLoggedIn && !isError && data) || null, isFetching };
}

export const useMutateTemp = () => useMutation({ mutationFn: saveDraft });
export const useMutateTempDelete = () => useMutation({ mutationFn: dropDraft });
