import { AUTH_TYPE, COMMUNITY_TOPIC_TYPE as TOPIC } from '@/core/config/constants';
import type { CommunityWriteParams } from '@/core/navigation/routeParams';
import { FORUM_ID } from '@/posts/forums';

type Tab = {
  /** The text on the tab. When the user opens a tab, the front page sends this text to the app. */
  label: string;
  /** The tab shows posts of several topics, so the user has to choose the topic of a new post. */
  isMixed?: true;
  /** The topic of a new post. */
  topic?: number;
  /** Set if only members with this `authority` can write in the tab. The editor opens with the parameters `editor`. */
  restricted?: { authority: string; editor: CommunityWriteParams };
};

/** The tabs of the front page. Their keys stand in the page's address and in the route parameter `tabType`. */
const TABS: Readonly<Record<string, Tab | undefined>> = {
  all: { label: '전체글', isMixed: true },
  hot: { label: 'HOT글', isMixed: true },
  ridarazadi: {
    label: 'zerur',
    restricted: { authority: AUTH_TYPE.EXPERT, editor: { forumId: FORUM_ID.PARTNER } },
  },
  notice: { label: '공지', topic: TOPIC.noti },
  ownerReview: { label: '오너리뷰', topic: TOPIC.ownerReview },
  buyConsideration: { label: '구매고민', topic: TOPIC.purchasingQuestion },
  freeTopic: { label: '자유주제', topic: TOPIC.freeTopic },
  bestshot: { label: '내차사진', topic: TOPIC.bestshot },
  kavtip: {
    label: '카브팁',
    restricted: {
      authority: AUTH_TYPE.ADMIN,
      editor: { forumId: FORUM_ID.FORUM_OF_ALL, refreshPage: 'kavtip' },
    },
  },
  shortReview: { label: '한줄평', topic: TOPIC.shortReview },
  showroomReview: { label: '전시장', topic: TOPIC.showroomReview },
  serviceCenterReview: { label: 'AS센터', topic: TOPIC.serviceCenterReview },
  carIssue: { label: '고질병', topic: TOPIC.carIssue },
  productReview: { label: '용품시공', topic: TOPIC.productReview },
  driveReview: { label: '시승후기', topic: TOPIC.testDriveReview },
  todayAuto: { label: '투데이오토' },
};

type Authority = string | null | undefined;

export const getTabLabel = (key: string) => TABS[key]?.label;

const findTabByLabel = (label: string) => Object.values(TABS).find((tab) => tab?.label === label);

export const isTabWithSeveralTopics = (label: string) => findTabByLabel(label)?.isMixed === true;

export function canWriteInTab(label: string, authority: Authority): boolean {
  const restriction = findTabByLabel(label)?.restricted;
  return !restriction || restriction.authority === authority;
}

/** The board for new posts: experts write on the partner's board, and everybody else on the board for all users. */
export const getDefaultForumId = (authority: Authority) =>
  authority === AUTH_TYPE.EXPERT ? FORUM_ID.PARTNER : FORUM_ID.FORUM_OF_ALL;

/** Returns the parameters with which the write button of this tab opens the editor. */
export function getEditorParams(label: string, authority: Authority): CommunityWriteParams {
  const tab = findTabByLabel(label);
  return tab?.restricted?.editor ?? { forumId: getDefaultForumId(authority), type: tab?.topic };
}
