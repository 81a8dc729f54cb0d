import { AUTH_TYPE, COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import type { CommunityWriteParams } from '@/core/navigation/routeParams';
import { FORUM_ID } from '@/posts/forums';

/** The tabs of the front page by their keys. The page names the shown one by its label. */
export const COMMUNITY_TAB_TYPE_LABEL: Readonly<Record<string, string | undefined>> = {
  all: '전체글',
  hot: 'HOT글',
  ridarazadi: 'zerur',
  notice: '공지',
  ownerReview: '오너리뷰',
  buyConsideration: '구매고민',
  freeTopic: '자유주제',
  bestshot: '내차사진',
  kavtip: '카브팁',
  shortReview: '한줄평',
  showroomReview: '전시장',
  serviceCenterReview: 'AS센터',
  carIssue: '고질병',
  productReview: '용품시공',
  driveReview: '시승후기',
  todayAuto: '투데이오토',
};

export const WRITE_TOPIC_BY_TAB_LABEL: Readonly<Record<string, number | undefined>> = {
  zerur: COMMUNITY_TOPIC_TYPE.partner,
  공지: COMMUNITY_TOPIC_TYPE.noti,
  오너리뷰: COMMUNITY_TOPIC_TYPE.ownerReview,
  구매고민: COMMUNITY_TOPIC_TYPE.purchasingQuestion,
  자유주제: COMMUNITY_TOPIC_TYPE.freeTopic,
  내차사진: COMMUNITY_TOPIC_TYPE.bestshot,
  카브팁: COMMUNITY_TOPIC_TYPE.kavtip,
  한줄평: COMMUNITY_TOPIC_TYPE.shortReview,
  전시장: COMMUNITY_TOPIC_TYPE.showroomReview,
  AS센터: COMMUNITY_TOPIC_TYPE.serviceCenterReview,
  고질병: COMMUNITY_TOPIC_TYPE.carIssue,
  용품시공: COMMUNITY_TOPIC_TYPE.productReview,
  시승후기: COMMUNITY_TOPIC_TYPE.testDriveReview,
};

type Authority = string | null | undefined;

/** The tabs in which only some may write. */
const RESERVED_TABS = new Map<string, { authority: string; editor: CommunityWriteParams }>([
  ['zerur', { authority: AUTH_TYPE.EXPERT, editor: { forumId: FORUM_ID.PARTNER } }],
  [
    '카브팁',
    { authority: AUTH_TYPE.ADMIN, editor: { forumId: FORUM_ID.FORUM_OF_ALL, refreshPage: 'kavtip' } },
  ],
]);

export const isMixedTab = (label: string) => label === '전체글' || label === 'HOT글';

export function mayWriteIn(label: string, authority: Authority): boolean {
  const reserved = RESERVED_TABS.get(label);
  return !reserved || reserved.authority === authority;
}

export const getHomeForum = (authority: Authority) =>
  authority === AUTH_TYPE.EXPERT ? FORUM_ID.PARTNER : FORUM_ID.FORUM_OF_ALL;

export const getEditorParams = (label: string, authority: Authority): CommunityWriteParams =>
  RESERVED_TABS.get(label)?.editor ?? {
    forumId: getHomeForum(authority),
    type: WRITE_TOPIC_BY_TAB_LABEL[label],
  };
