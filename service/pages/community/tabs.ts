import { BOARD, TOPIC, TOPIC_NAMES, type Post } from '../../community/posts';

export type Tab = {
  key: string;
  label: string;
  holds: (post: Post) => boolean;
  /** The board whose latest notice stands above the posts. */
  noticesOf?: number;
  /** The tab of the members' own cars, which also invites to post one. */
  isGrid?: boolean;
};

const ofTopic = (key: string, topic: number): Tab => ({
  key,
  label: TOPIC_NAMES[topic]!,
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
  ofTopic('freeTopic', TOPIC.freeTopic),
  ofTopic('buyConsideration', TOPIC.purchasingQuestion),
  ofTopic('ownerReview', TOPIC.ownerReview),
  { ...tagged('bestshot', '내차사진'), isGrid: true },
  ofTopic('driveReview', TOPIC.testDriveReview),
  ofTopic('shortReview', TOPIC.shortReview),
  tagged('kavtip', '카브팁'),
  ofTopic('productReview', TOPIC.productReview),
  ofTopic('showroomReview', TOPIC.showroomReview),
  ofTopic('serviceCenterReview', TOPIC.serviceCenterReview),
  ofTopic('carIssue', TOPIC.carIssue),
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
