import type { TagTheme } from '@/ui/cards/TagChip';

/** The look of the tag in front of a community notification, by the notification's type. */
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
