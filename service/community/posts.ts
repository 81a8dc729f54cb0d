import type { AnyPicture, PostContent, PostRecord } from './records';
import { communityOf, createId } from './store';
import { findCarByName, type Car, type CarRef } from '../cars/catalogue';
import type { ServiceRequest } from '../http';
import { membersOf, type Member } from '../members';
import { pictureUrl } from '../pictures/urls';

/** A post with everything that answers need. This is a copy: to change a post, change the record from `findPost`. */
export type Post = PostRecord & {
  /** The title in lists. A review without a title has a made-up one there, such as "기아 레이 한줄평". */
  title: string;
  /** The title that the author has written. The post's own screen gets only this one. */
  ownTitle: string | null;
  /** The topic under which the app shows the post. It can differ from `type`: see `getShownTopic`. */
  topic: number;
  typeName: string;
  author: Member;
  /** All texts of the body. For a review without texts it is the text of the first rated item, or the pros. */
  contents: string;
  imageUrls: string[];
  replyCount: number;
  /** The time when the post was created, in ISO form. */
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

/**
 * The topic under which the app shows a post. Only free posts and purchasing questions can differ from the topic that the
 * editor has sent: the editor sends a post as a question if it has a vote, but the app shows it as one if it has a budget.
 */
function getShownTopic({ type, budget }: PostRecord): number {
  if (type !== TOPIC.freeTopic && type !== TOPIC.purchasingQuestion) return type;
  return budget ? TOPIC.purchasingQuestion : TOPIC.freeTopic;
}

export function toPost(request: ServiceRequest, record: PostRecord): Post {
  const { id, blocks, reviews, pros, createdAt, car } = record;
  const topic = getShownTopic(record);
  const typeName = TOPIC_NAMES[topic]!;
  return {
    ...record,
    title: record.title ?? `${car?.brand} ${car?.model} ${typeName}`,
    ownTitle: record.title,
    topic,
    typeName,
    author: getAuthor(request, record),
    rating: record.rating ?? reviews?.[0]?.rating,
    contents: getPostText(record) || (reviews?.[0]?.text ?? pros ?? ''),
    imageUrls: blocks.flatMap(({ image }) => (image ? getPictureUrl(request, image) : [])),
    replyCount: communityOf(request).comments.filter(({ postId }) => postId === id).length,
    created: new Date(createdAt).toISOString(),
  };
}

/** All posts that are not deleted, the newest first. Posts that were hidden by reports are included. */
export const getListedPosts = (request: ServiceRequest): Post[] =>
  communityOf(request)
    .posts.filter(({ deleted }) => !deleted)
    .map((record) => toPost(request, record))
    .reverse();

/** All posts that the app shows, the newest first. Deleted posts and posts that were hidden by reports are left out. */
export const getReadablePosts = (request: ServiceRequest) =>
  getListedPosts(request).filter(({ hiddenByReports }) => !hiddenByReports);

/** Creates a filter that leaves out posts by members whom the viewer has blocked, and posts that the viewer has reported. */
export const createViewerFilter = (viewer: Member | undefined) => (post: PostRecord) =>
  !viewer || !(viewer.blockedMemberIds?.includes(post.memberId) || post.reportedBy.includes(viewer.id));

/** The stored record of a post, which can be deleted already. */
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
    followerIds: [content.memberId],
  };
  communityOf(request).posts.push(post);
  return post;
}

/** Replaces the content of a post. Its likes, views, reports and followers stay. */
export function updatePost(request: ServiceRequest, post: PostRecord, content: PostContent): PostRecord {
  const { id, createdAt, viewCount, likeCount, likedBy, reportedBy, followerIds, hot, hiddenByReports } =
    post;
  const unchanged = {
    id,
    createdAt,
    viewCount,
    likeCount,
    likedBy,
    reportedBy,
    followerIds,
    hot,
    hiddenByReports,
  };
  const updatedPost = { ...content, ...unchanged };
  const { posts } = communityOf(request);
  posts[posts.indexOf(post)] = updatedPost;
  return updatedPost;
}

/** Marks a post as deleted. The record stays, so that a link to the post can still show that the post was deleted. */
export function removePost(post: PostRecord): void {
  post.deleted = true;
}

/** The ids of the two grades that a post puts to the vote; empty if the post has no vote. */
export const getVotedGradeIds = ({ vote }: PostContent) =>
  vote ? [vote.first, vote.second].map((name) => findCarByName(name)!.grade.id) : [];

/** All cars that a post names: the reviewed car, the tagged cars and both cars of a vote. */
const getMentionedCars = ({ car, gradeTags = [], modelTags = [], vote }: PostRecord): CarRef[] => [
  ...(car ? [car] : []),
  ...gradeTags,
  ...modelTags,
  ...(vote ? [vote.first, vote.second] : []),
];

/** True if the post names a car of the same model. The year and the grade don't matter. */
export const mentionsModel = (post: Post, { brand, model }: Car) =>
  getMentionedCars(post).some((name) => name.brand === brand.name && name.model === model.name);
