import type { AnyPicture, PostContent, PostRecord } from './records';
import { communityOf, createId } from './store';
import { findNamedCar, type Car, type CarRef } from '../cars/catalogue';
import type { ServiceRequest } from '../http';
import { membersOf, type Member } from '../members';
import { pictureUrl } from '../pictures/urls';

/** A post with all that lists tell of it. It is a copy: changes go to the record of `findPost`. */
export type Post = PostRecord & {
  /** As readers know it. It differs from `type` for a question without a vote, and for a free post with one. */
  topic: number;
  typeName: string;
  author: Member;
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

export const TOPIC_NAMES: Record<number, string> = {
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
} satisfies Record<(typeof TOPIC)[keyof typeof TOPIC], string>;

export const BOARD = { all: 1, partner: 2 } as const;

export const getPictureUrl = (request: ServiceRequest, picture: AnyPicture) =>
  'url' in picture ? picture.url : pictureUrl(request, picture);

export const getAuthor = (request: ServiceRequest, { memberId }: { memberId: number }) =>
  membersOf(request).find(({ id }) => id === memberId)!;

export const getPostText = ({ blocks }: PostContent) => blocks.flatMap(({ text }) => text ?? []).join('\n');

/** The editor sends these two topics by whether there is a vote, but it is the budget that makes a question. */
function getTopic({ type, budget }: PostRecord): number {
  if (type !== TOPIC.freeTopic && type !== TOPIC.purchasingQuestion) return type;
  return budget ? TOPIC.purchasingQuestion : TOPIC.freeTopic;
}

export function toPost(request: ServiceRequest, record: PostRecord): Post {
  const { id, blocks, reviews, pros, createdAt } = record;
  const topic = getTopic(record);
  return {
    ...record,
    topic,
    typeName: TOPIC_NAMES[topic]!,
    author: getAuthor(request, record),
    rating: record.rating ?? reviews?.[0]?.rating,
    contents: getPostText(record) || (reviews?.[0]?.text ?? pros ?? ''),
    imageUrls: blocks.flatMap(({ image }) => (image ? getPictureUrl(request, image) : [])),
    replyCount: communityOf(request).comments.filter(({ postId }) => postId === id).length,
    created: new Date(createdAt).toISOString(),
  };
}

/** The posts that lists name, the newest first. Those hidden by reports keep their place. */
export const getListedPosts = (request: ServiceRequest): Post[] =>
  communityOf(request)
    .posts.filter(({ deleted }) => !deleted)
    .map((record) => toPost(request, record))
    .reverse();

/** The posts that anybody may read, the newest first. */
export const getReadablePosts = (request: ServiceRequest) =>
  getListedPosts(request).filter(({ hiddenByReports }) => !hiddenByReports);

/** What the service suggests to a member leaves out whom the member has blocked, and what the member has reported. */
export const createViewerFilter = (viewer: Member | undefined) => (post: PostRecord) =>
  !viewer || !(viewer.blockedMemberIds?.includes(post.memberId) || post.reportedBy.includes(viewer.id));

/** The record itself, also of a deleted post. */
export const findPost = (request: Pick<ServiceRequest, 'memory'>, id: unknown) =>
  communityOf(request).posts.find((post) => post.id === Number(id));

export function addPost(request: ServiceRequest, content: PostContent): PostRecord {
  const post = {
    ...content,
    viewCount: 0,
    likeCount: 0,
    id: createId(request),
    createdAt: Date.now(),
    likedBy: [],
    reportedBy: [],
    alarmFor: [content.memberId],
  };
  communityOf(request).posts.push(post);
  return post;
}

/** Replaces all that the writer said. What readers did stays. */
export function updatePost(request: ServiceRequest, post: PostRecord, content: PostContent): PostRecord {
  const { id, createdAt, viewCount, likeCount, likedBy, reportedBy, alarmFor, hot, hiddenByReports } = post;
  const kept = { id, createdAt, viewCount, likeCount, likedBy, reportedBy, alarmFor, hot, hiddenByReports };
  const { posts } = communityOf(request);
  return (posts[posts.indexOf(post)] = { ...content, ...kept });
}

/** The record stays, so that a link to the post can tell that it was deleted. */
export function removePost(post: PostRecord): void {
  post.deleted = true;
}

/** The grades of a vote's two sides. */
export const getVotedGradeIds = ({ vote }: PostContent) =>
  vote ? [vote.first, vote.second].map((name) => findNamedCar(name)!.grade.id) : [];

/** The reviewed car, the tagged ones and both sides of a vote. */
const getMentionedCars = ({ car, gradeTags = [], modelTags = [], vote }: PostRecord): CarRef[] => [
  ...(car ? [car] : []),
  ...gradeTags,
  ...modelTags,
  ...(vote ? [vote.first, vote.second] : []),
];

/** Whether the post names the car's model, in any year and grade. */
export const mentionsModel = (post: Post, { brand, model }: Car) =>
  getMentionedCars(post).some((name) => name.brand === brand.name && name.model === model.name);
