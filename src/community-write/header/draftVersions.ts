import type { CommunityDraft } from '@/posts/postingApi';

export type Copies = NonNullable<CommunityDraft['extra']>;

/** When the draft was saved last. One of an earlier version of the app doesn't know. */
export const versionOf = ({ community }: Copies) => community?.draftVersions?.at(-1) ?? 0;

/** Whether the later draft is the earlier one, or was continued from it. */
export const isWithin = (earlier: Copies, later: Copies) =>
  versionOf(earlier) === versionOf(later) || !!later.community?.draftVersions?.includes(versionOf(earlier));

/** Without those that another one continues. The newest comes first. */
export const pickNewest = (drafts: Copies[]) =>
  drafts
    .filter(
      (draft, place) =>
        !drafts.some(
          (other, otherPlace) =>
            other !== draft &&
            isWithin(draft, other) &&
            (versionOf(other) !== versionOf(draft) || otherPlace < place),
        ),
    )
    .sort((one, other) => versionOf(other) - versionOf(one));
