import type { CafeRecord, CommentRecord, CommentNotification, Photo, PostRecord, Reactions } from './records';
import cafeData from '../data/cafes.json';
import commentData from '../data/comments.json';
import postData from '../data/posts.json';
import type { ServiceRequest } from '../http';
import { createServiceState } from '../memory';

/** The kinds of a `CafeRecord`: one of the two boards of the community, or a cafe that a member has founded. */
export const CAFE_KIND = { board: 1, cafe: 2 } as const;
/** The states of a cafe. A closing cafe can still be reopened, a closed one can't. */
export const CAFE_STATE = { open: 1, closing: 3, closed: 4, hidden: 5 } as const;

const MINUTE = 60_000;
const REPORTS_THAT_HIDE = 3;

type Community = {
  /** All posts, the oldest first. Deleted posts are included. */
  posts: PostRecord[];
  /** All comments, the oldest first. */
  comments: CommentRecord[];
  cafes: CafeRecord[];
  /** All photos by id, from the data and from uploads. The editor names the photos of a post by these ids. */
  photos: Map<number, Photo>;
  /** The notifications since the start of the service, the oldest first. */
  commentNotifications: CommentNotification[];
  lastId: number;
};

/**
 * Creates the records of posts or comments from the data, the oldest first. The data has the age of each in minutes. It is
 * turned into a time, counted back from the start of the service.
 */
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

/** The posts, comments and cafes of the running service. A change to these records shows in all later answers. */
export const communityOf = createServiceState((): Community => {
  const comments = toDatedRecords(commentData.comments) as CommentRecord[];
  const posts = toDatedRecords(postData.posts).map((post) => {
    const commenters = comments.filter(({ postId }) => postId === post.id).map(({ memberId }) => memberId);
    return { ...post, followerIds: [...new Set([post.memberId, ...commenters])] };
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

/** A new id for a post, a comment, a cafe or a photo. It is higher than all ids in the data. */
export const createId = (request: ServiceRequest) => ++communityOf(request).lastId;

export const findCafe = (request: ServiceRequest, id: unknown) =>
  communityOf(request).cafes.find((cafe) => cafe.id === Number(id));

/** True if the cafe is closed for good: nobody can write posts or comments there any more. */
export const isClosedCafe = (cafe?: CafeRecord) => cafe?.state === CAFE_STATE.closed;

export const findPhoto = (request: ServiceRequest, id: unknown) =>
  communityOf(request).photos.get(Number(id));

/** Stores an uploaded photo and gives it an id. `createUrl` returns the address of the photo with this id. */
export function addPhoto(request: ServiceRequest, createUrl: (id: number) => string) {
  const id = createId(request);
  const photo = { id, url: createUrl(id) };
  communityOf(request).photos.set(id, photo);
  return photo;
}

/** Returns a copy of the list that contains the id exactly once, or not at all if `isIncluded` is false. */
export const updateIdList = (ids: number[], id: number, isIncluded: boolean) => [
  ...ids.filter((other) => other !== id),
  ...(isIncluded ? [id] : []),
];

/** Sets or removes a member's like. A member who likes something twice is counted once. */
export function setLike(liked: Reactions, memberId: number, isLiked: boolean): void {
  const likedBy = updateIdList(liked.likedBy, memberId, isLiked);
  liked.likeCount += likedBy.length - liked.likedBy.length;
  liked.likedBy = likedBy;
}

/** Stores a member's report. Three reports hide a post or a comment; in a cafe, the owner's report alone is enough. */
export function addReport(reported: Reactions, memberId: number, cafe?: CafeRecord): void {
  reported.reportedBy = updateIdList(reported.reportedBy, memberId, true);
  if (reported.reportedBy.length >= REPORTS_THAT_HIDE || cafe?.ownerId === memberId) {
    reported.hiddenByReports = true;
  }
}
