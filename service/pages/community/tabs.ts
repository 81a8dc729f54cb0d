import { BOARD, TOPIC, type Post } from '../../community/posts';

export type Tab = {
  key: string;
  label: string;
  holds: (post: Post) => boolean;
  /** The board whose latest notice stands above the posts. */
  noticesOf?: number;
  /** The tab of the members' own cars, which also invites to post one. */
  isGrid?: boolean;
};

const ofTopic = (key: string, label: string, topic: number): Tab => ({
  key,
  label,
  holds: (post) => post.topic === topic && !post.topicTag && !post.notice,
});

const tagged = (key: string, label: string): Tab => ({
  key,
  label,
  holds: ({ topicTag }) => topicTag === label,
});

export const TABS: readonly [Tab, ...Tab[]] = [
  { key: 'all', label: '전체글', holds: ({ notice }) => !notice, noticesOf: BOARD.all },
  { key: 'hot', label: 'HOT글', holds: ({ hot }) => Boolean(hot) },
  ofTopic('freeTopic', '자유주제', TOPIC.freeTopic),
  ofTopic('buyConsideration', '구매고민', TOPIC.purchasingQuestion),
  ofTopic('ownerReview', '오너리뷰', TOPIC.ownerReview),
  { ...tagged('bestshot', '내차사진'), isGrid: true },
  ofTopic('driveReview', '시승후기', TOPIC.testDriveReview),
  ofTopic('shortReview', '한줄평', TOPIC.shortReview),
  tagged('kavtip', '카브팁'),
  ofTopic('productReview', '용품시공', TOPIC.productReview),
  ofTopic('showroomReview', '전시장', TOPIC.showroomReview),
  ofTopic('serviceCenterReview', 'AS센터', TOPIC.serviceCenterReview),
  ofTopic('carIssue', '고질병', TOPIC.carIssue),
  tagged('todayAuto', '투데이오토'),
  {
    key: 'ridarazadi',
    label: 'zerur',
    holds: ({ cafeId, notice }) => cafeId === BOARD.partner && !notice,
    noticesOf: BOARD.partner,
  },
  { key: 'notice', label: '공지', holds: ({ cafeId, notice }) => cafeId === BOARD.all && Boolean(notice) },
];

/** The first tab stands in for one that is not known. */
export const findTab = (key: unknown) => TABS.find((tab) => tab.key === key) ?? TABS[0];
