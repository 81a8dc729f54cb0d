import type { TagTheme } from '@/ui/cards/TagChip';

/** The theme of the tag that each community notification begins with, by the type of the notification. */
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
