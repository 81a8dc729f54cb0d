import type { ReactNode } from 'react';

import { openTab } from '@/core/navigation/openTab';
import { NOTICE, TAB_COMMUNITY } from '@/core/navigation/routeNames';
import { openExternalLink } from '@/integrations/pages/openOutside';
import { FORUM_ID } from '@/posts/forums';
import type { TagTheme } from '@/ui/cards/TagChip';

import { DiscountNotiList, NewCarNotiList, openCarDetail, RelatedArticleNotiList } from './expandedLists';
import { NOTI_TYPE, type SystemNotification } from '../types';

type NewsKind = {
  /** Where a press leads. */
  open?: (info: SystemNotification['noti_info']) => void;
  /** What a press unfolds in place. Each kind brings the items that its list takes. */
  ExpandedList?: (props: { toggleList: never[] }) => ReactNode;
  /** Set off what the service itself has to say, together with a bold title. */
  fixedTags?: [name: string, theme: TagTheme][];
};

/** The community's front page goes beneath, also when its tab has not been open yet. */
const openNotices = () =>
  openTab({
    screen: TAB_COMMUNITY,
    params: { screen: NOTICE, params: { forumId: FORUM_ID.FORUM_OF_ALL }, initial: false },
  });

type NotiType = (typeof NOTI_TYPE)[keyof typeof NOTI_TYPE];

const NEWS_KINDS: Record<NotiType, NewsKind> = {
  [NOTI_TYPE.RELEATED_ARTICLE]: { ExpandedList: RelatedArticleNotiList },
  [NOTI_TYPE.CAR_STATE_UPDATED]: { open: (info) => openCarDetail(info?.id_cargrade) },
  [NOTI_TYPE.DISCOUNT_UPDATED]: { ExpandedList: DiscountNotiList },
  [NOTI_TYPE.NEW_CAR_REGISTERED]: { ExpandedList: NewCarNotiList },
  [NOTI_TYPE.AD]: {
    open: (info) => openExternalLink(info?.link?.url),
    fixedTags: [
      ['카브린알림', 'highlightRed'],
      ['AD', 'grey'],
    ],
  },
  [NOTI_TYPE.NOTICE]: { open: openNotices, fixedTags: [['카브린공지', 'highlightRed']] },
};

/** The server may know more kinds than the app. */
export const getNewsKind = (type: number): NewsKind => NEWS_KINDS[type as NotiType] ?? {};
