import type { Car, CarRef } from '../cars/catalogue';
import commentData from '../data/comments.json';
import memberData from '../data/members.json';
import postData from '../data/posts.json';
import type { ServiceRequest } from '../http';
import { remembered } from '../memory';
import { pictureUrl, type Picture } from '../pictures/urls';

/** A post as the data holds it. Each topic fills other fields. */
type PostRecord = {
  id: number;
  type: number;
  cafeId: number;
  memberId: number;
  createdMinutesAgo: number;
  title: string;
  blocks: { text?: string; image?: Picture }[];
  viewCount: number;
  likeCount: number;
  likedBy: number[];
  topicTag?: string;
  car?: CarRef;
  gradeTags?: CarRef[];
  modelTags?: CarRef[];
  vote?: { first: CarRef; second: CarRef };
  price?: number;
  budget?: string;
  rating?: number;
  reviews?: { rating: number; text: string }[];
  pros?: string;
  product?: { name: string; categoryId: number };
  hot?: boolean;
  notice?: boolean;
  hiddenByReports?: boolean;
  deleted?: boolean;
};

type Author = { id: number; nickname: string; level: number; authority: string; ownedCars: CarRef[] };

/** A post with all that lists tell of it. */
export type Post = PostRecord & {
  typeName: string;
  author: Author;
  /** The texts of its body. A review without any speaks through its first item. */
  contents: string;
  imageUrls: string[];
  replyCount: number;
  /** Date and time, in ISO form. */
  created: string;
};

export const TOPIC = {
  ownerReview: 11,
  purchasingQuestion: 12,
  freeTopic: 13,
  shortReview: 26,
  showroomReview: 27,
  serviceCenterReview: 28,
  carIssue: 29,
  recall: 30,
  productReview: 32,
  testDriveReview: 41,
  stockInquiry: 42,
} as const;

const TOPIC_NAMES: Record<number, string> = {
  [TOPIC.ownerReview]: '오너리뷰',
  [TOPIC.purchasingQuestion]: '구매고민',
  [TOPIC.freeTopic]: '자유주제',
  [TOPIC.shortReview]: '한줄평',
  [TOPIC.showroomReview]: '전시장',
  [TOPIC.serviceCenterReview]: 'AS센터',
  [TOPIC.carIssue]: '고질병',
  [TOPIC.recall]: '리콜',
  [TOPIC.productReview]: '용품시공',
  [TOPIC.testDriveReview]: '시승후기',
  [TOPIC.stockInquiry]: '재고문의',
};

const MINUTE = 60_000;
/** The data gives ages, which count back from here. */
const startOf = remembered(() => Date.now());

function join(request: ServiceRequest, record: PostRecord): Post {
  const { id, type, memberId, blocks, reviews, pros, createdMinutesAgo } = record;
  const { nickname, level, authority, ownedCars } = memberData.members.find((one) => one.id === memberId)!;
  const texts = blocks.flatMap(({ text }) => text ?? []);
  return {
    ...record,
    typeName: TOPIC_NAMES[type]!,
    author: { id: memberId, nickname, level, authority, ownedCars },
    rating: record.rating ?? reviews?.[0]?.rating,
    contents: texts.join('\n') || (reviews?.[0]?.text ?? pros ?? ''),
    imageUrls: blocks.flatMap(({ image }) => (image ? pictureUrl(request, image) : [])),
    replyCount: commentData.comments.filter(({ postId }) => postId === id).length,
    created: new Date(startOf(request) - createdMinutesAgo * MINUTE).toISOString(),
  };
}

/** The posts that anybody may read, the newest first. */
export const postsOf = (request: ServiceRequest): Post[] =>
  (postData.posts as PostRecord[])
    .filter(({ deleted, hiddenByReports }) => !deleted && !hiddenByReports)
    .sort((one, other) => one.createdMinutesAgo - other.createdMinutesAgo)
    .map((record) => join(request, record));

/** The reviewed car, the tagged ones and both sides of a vote. */
const carsNamedIn = ({ car, gradeTags = [], modelTags = [], vote }: PostRecord): CarRef[] => [
  ...(car ? [car] : []),
  ...gradeTags,
  ...modelTags,
  ...(vote ? [vote.first, vote.second] : []),
];

/** Whether the post names the car's model, in any year and grade. */
export const isAboutModel = (post: Post, { brand, model }: Car) =>
  carsNamedIn(post).some((name) => name.brand === brand.name && name.model === model.name);
