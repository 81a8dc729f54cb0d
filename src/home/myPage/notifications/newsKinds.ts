import type { ReactNode } from 'react';

import { openTab } from '@/core/navigation/openTab';
import { NOTICE, TAB_COMMUNITY } from '@/core/navigation/routeNames';
import { openExternalLink } from '@/integrations/pages/openOutside';
import { FORUM_ID } from '@/posts/forums';
import type { TagTheme } from '@/ui/cards/TagChip';

import { DiscountNotiList, NewCarNotiList, openCarDetail, RelatedArticleNotiList } from './expandedLists';
import { NOTI_TYPE, type SystemNotification } from '../types';

type NewsKind = {
  /** Called when the user presses the notification. */
  open?: (info: SystemNotification['noti_info']) => void;
  /** The list that opens below the notification after a press. The type of its items depends on the kind of news. */
  ExpandedList?: (props: { toggleList: never[] }) => ReactNode;
  /** Tags that all notifications of this kind have. A notification with such tags also has a bold title. */
  fixedTags?: [name: string, theme: TagTheme][];
};

const openNotices = () =>
  openTab({
    screen: TAB_COMMUNITY,
    // With `initial: false`, the back button leads from the notices to the start screen of the community.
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

/** Returns an empty object for a type that this version of the app doesn't know. */
export const getNewsKind = (type: number): NewsKind => NEWS_KINDS[type as NotiType] ?? {};
