import type { CafeRecord, CommentRecord, CommentNotification, Photo, PostRecord, Reactions } from './records';
import cafeData from '../data/cafes.json';
import commentData from '../data/comments.json';
import postData from '../data/posts.json';
import type { ServiceRequest } from '../http';
import { createServiceState } from '../memory';

/** Of a cafe. The boards are no cafes. */
export const KIND = { board: 1, cafe: 2 } as const;
/** Of a cafe. `closed` is for good. */
export const STATE = { open: 1, closing: 3, closed: 4, hidden: 5 } as const;

const MINUTE = 60_000;
const REPORTS_THAT_HIDE = 3;

type Community = {
  /** The oldest first, deleted ones included. */
  posts: PostRecord[];
  /** The oldest first. */
  comments: CommentRecord[];
  cafes: CafeRecord[];
  /** The uploads, and the photos of the data, by id. An edit names those that it keeps. */
  photos: Map<number, Photo>;
  /** Since the service started, the oldest first. */
  commentNotifications: CommentNotification[];
  lastId: number;
};

/** The data gives ages, which count back from the start of the service. */
function toDatedRecords<Row extends { createdMinutesAgo: number }>(rows: Row[]) {
  const now = Date.now();
  return structuredClone(rows)
    .map(({ createdMinutesAgo, ...row }) => ({
      likedBy: [] as number[],
      reportedBy: [] as number[],
      ...row,
      createdAt: now - createdMinutesAgo * MINUTE,
    }))
    .sort((one, other) => one.createdAt - other.createdAt);
}

/** All that the community holds. Every answer reads from here, so a change shows in all of them. */
export const communityOf = createServiceState((): Community => {
  const comments = toDatedRecords(commentData.comments) as CommentRecord[];
  const posts = toDatedRecords(postData.posts).map((post) => {
    const commenters = comments.filter(({ postId }) => postId === post.id).map(({ memberId }) => memberId);
    return { ...post, alarmFor: [...new Set([post.memberId, ...commenters])] };
  }) as PostRecord[];
  const photos = [...posts.flatMap(({ blocks }) => blocks), ...comments].flatMap(({ image }) => image ?? []);
  return {
    posts,
    comments,
    cafes: structuredClone(cafeData.cafes),
    photos: new Map(photos.map((photo) => [photo.id, photo])),
    commentNotifications: [],
    lastId: 100_000,
  };
});

/** For a post, a comment, a cafe or a photo. Above all ids of the data, and never given twice. */
export const createId = (request: ServiceRequest) => ++communityOf(request).lastId;

export const findCafe = (request: ServiceRequest, id: unknown) =>
  communityOf(request).cafes.find((cafe) => cafe.id === Number(id));

/** Nobody posts or comments there. */
export const isClosedCafe = (cafe?: CafeRecord) => cafe?.state === STATE.closed;

export const findPhoto = (request: ServiceRequest, id: unknown) =>
  communityOf(request).photos.get(Number(id));

/** Keeps an upload. `urlOf` says where the photo with that id will be served. */
export function addPhoto(request: ServiceRequest, urlOf: (id: number) => string) {
  const id = createId(request);
  const photo = { id, url: urlOf(id) };
  communityOf(request).photos.set(id, photo);
  return photo;
}

/** The list with the id in it once, or without it. */
export const updateIdList = (ids: number[], id: number, isIn: boolean) => [
  ...ids.filter((other) => other !== id),
  ...(isIn ? [id] : []),
];

/** Saying the same twice counts once. */
export function setLike(liked: Reactions, memberId: number, isLiked: boolean): void {
  const likedBy = updateIdList(liked.likedBy, memberId, isLiked);
  liked.likeCount += likedBy.length - liked.likedBy.length;
  liked.likedBy = likedBy;
}

/** The reports of three members hide a post or a comment. That of the cafe's owner does so alone. */
export function addReport(reported: Reactions, memberId: number, cafe?: CafeRecord): void {
  reported.reportedBy = updateIdList(reported.reportedBy, memberId, true);
  if (reported.reportedBy.length >= REPORTS_THAT_HIDE || cafe?.ownerId === memberId) {
    reported.hiddenByReports = true;
  }
}
