import type { TagTheme } from '@/ui/cards/TagChip';

/** A community notification begins with a coloured tag. For each type of notification, this has the tag's theme. */
export const MY_PAGE_COMMUNITY_TAG_THEME_MATCH: Readonly<Record<string, TagTheme | undefined>> = {
  comment: 'default',
  recomment: 'default',
  levelup: 'default',
  getbadge: 'default',
  levelupbadge: 'default',
  reward: 'rewardYellow',
  hotcontent: 'hollowRed',
  bestcomment: 'hollowRed',
};
