import type { CarRef } from '../cars/catalogue';
import type { Picture } from '../pictures/urls';

/** A picture that the data describes, or the address of a picture, such as an uploaded photo. */
export type AnyPicture = Picture | { url: string };

export type Photo = AnyPicture & { id: number };

export type Link = { title: string; url: string; image?: AnyPicture };

/** A part of a post's body. Only one of the three fields is set. */
export type Block = { text?: string; image?: Photo; link?: Link };

/**
 * A vote between two cars. `votedBy` has the side (1 or 2) that each member has voted for, by member id. The counts can be
 * higher, because they include voters who have no member record in the data.
 */
export type Vote = {
  first: CarRef;
  second: CarRef;
  firstCount: number;
  secondCount: number;
  votedBy: Record<number, number>;
};

/** The content of a post, as its author has written it. Each topic uses other optional fields. */
export type PostContent = {
  type: number;
  cafeId: number;
  memberId: number;
  /** Some reviews have no title. */
  title: string | null;
  blocks: Block[];
  /** A "mixed" body shows its blocks in their order. A "plain" body shows all texts first, then the pictures and links. */
  bodyKind?: 'plain' | 'mixed';
  topicTag?: string;
  notice?: boolean;
  car?: CarRef;
  gradeTags?: CarRef[];
  modelTags?: CarRef[];
  vote?: Vote;
  price?: number | string;
  budget?: string;
  rating?: number;
  reviews?: { rating: number; text: string }[];
  restored?: boolean;
  pros?: string;
  cons?: string;
  centerRef?: { brand: string; kind: 'showroom' | 'serviceCenter'; name: string };
  product?: { name: string; categoryId: number };
  recall?: { text1: string; text2: string; text3: string; targetQuantity: number; info: string };
  exteriorColor?: string;
  interiorColor?: string;
};

/** The likes and reports of a post or a comment. `likeCount` includes users who have no member record in the data. */
export type Reactions = {
  likeCount: number;
  likedBy: number[];
  reportedBy: number[];
  hiddenByReports?: boolean;
};

type RecordBase = {
  id: number;
  /** The time in milliseconds, as from `Date.now()`. */
  createdAt: number;
};

export type PostRecord = RecordBase &
  PostContent &
  Reactions & {
    viewCount: number;
    /** The ids of the members who get a notification when somebody comments. */
    followerIds: number[];
    hot?: boolean;
    deleted?: boolean;
  };

export type CommentContent = {
  postId: number;
  /** For a reply: the id of the comment that its thread begins with. Otherwise null. */
  parentId: number | null;
  memberId: number;
  text: string;
  image?: Photo;
  link?: Link;
};

export type CommentRecord = RecordBase & CommentContent & Reactions;

/** A cafe, or one of the two boards of the community. A board has only the five required fields. */
export type CafeRecord = {
  id: number;
  title: string;
  kind: number;
  state: number;
  ownerId: number;
  description?: string;
  staffIds?: number[];
  postingOpen?: number;
  memberCount?: number;
  memberIds?: number[];
  activityScore?: number;
  createdMinutesAgo?: number;
  nameChangedDaysAgo?: number | null;
  closesInDays?: number;
  thumbnail?: AnyPicture | null;
  /** The ids of the members who have reported the cafe. It doesn't appear in their lists of cafes. */
  reportedBy?: number[];
};

/**
 * A notification about a comment on a followed post, about a reply to the member's comment ("recomment"), or about a
 * comment of the member that has become one of the best.
 */
export type CommentNotification = {
  kind: 'comment' | 'recomment' | 'bestcomment';
  /** The member who gets the notification. */
  memberId: number;
  postId: number;
  commentId: number;
  createdAt: number;
};
