import { BOARD, TOPIC, TOPIC_NAMES, type Post } from '../../community/posts';

export type Tab = {
  key: string;
  label: string;
  includesPost: (post: Post) => boolean;
  /** The id of the board whose latest notice is shown above the posts. */
  noticeBoardId?: number;
  /** True for the tab with photos of members' cars. It shows the posts as tiles, and a button for posting a photo. */
  isGrid?: boolean;
};

const createTopicTab = (key: string, topic: number): Tab => ({
  key,
  label: TOPIC_NAMES[topic]!,
  includesPost: (post) => post.topic === topic && !post.topicTag && !post.notice,
});

const createTagTab = (key: string, label: string): Tab => ({
  key,
  label,
  includesPost: ({ topicTag }) => topicTag === label,
});

export const TABS: readonly [Tab, ...Tab[]] = [
  { key: 'all', label: '전체글', includesPost: ({ notice }) => !notice, noticeBoardId: BOARD.all },
  { key: 'hot', label: 'HOT글', includesPost: ({ hot }) => Boolean(hot) },
  createTopicTab('freeTopic', TOPIC.freeTopic),
  createTopicTab('buyConsideration', TOPIC.purchasingQuestion),
  createTopicTab('ownerReview', TOPIC.ownerReview),
  { ...createTagTab('bestshot', '내차사진'), isGrid: true },
  createTopicTab('driveReview', TOPIC.testDriveReview),
  createTopicTab('shortReview', TOPIC.shortReview),
  createTagTab('kavtip', '카브팁'),
  createTopicTab('productReview', TOPIC.productReview),
  createTopicTab('showroomReview', TOPIC.showroomReview),
  createTopicTab('serviceCenterReview', TOPIC.serviceCenterReview),
  createTopicTab('carIssue', TOPIC.carIssue),
  createTagTab('todayAuto', '투데이오토'),
  {
    key: 'ridarazadi',
    label: 'zerur',
    includesPost: ({ cafeId, notice }) => cafeId === BOARD.partner && !notice,
    noticeBoardId: BOARD.partner,
  },
  {
    key: 'notice',
    label: '공지',
    includesPost: ({ cafeId, notice }) => cafeId === BOARD.all && Boolean(notice),
  },
];

/** The tab with this key, or the first tab if the key is unknown. */
export const findTab = (key: unknown) => TABS.find((tab) => tab.key === key) ?? TABS[0];
