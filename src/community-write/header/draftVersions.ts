import type { CommunityDraft } from '@/posts/postingApi';

export type Copies = NonNullable<CommunityDraft['extra']>;

/** When the draft was saved last. One of an earlier version of the app doesn't know. */
export const versionOf = ({ community }: Copies) => community?.draftVersions?.at(-1) ?? 0;

/** Whether the later draft is the earlier one, or was continued from it. */
export const isWithin = (earlier: Copies, later: Copies) =>
  versionOf(earlier) === versionOf(later) || !!later.community?.draftVersions?.includes(versionOf(earlier));

/** The newest comes first. Those that another one continues are left out. */
export const pickNewest = (drafts: Copies[]) =>
  drafts
    .sort((one, other) => versionOf(other) - versionOf(one))
    .filter((draft, place, newer) => !newer.slice(0, place).some((later) => isWithin(draft, later)));
