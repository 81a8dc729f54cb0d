import type { CarRef } from '../cars/catalogue';
import type { Picture } from '../pictures/urls';

/** A picture of the data, or one that has an address of its own: an upload, the preview of a link. */
export type AnyPicture = Picture | { url: string };

export type Photo = AnyPicture & { id: number };

export type Link = { title: string; url: string; image?: AnyPicture };

/** One of the three is set. */
export type Block = { text?: string; image?: Photo; link?: Link };

/** The counts include people who have no record. `votedBy` gives the side, 1 or 2, of those who have. */
export type Vote = {
  first: CarRef;
  second: CarRef;
  firstCount: number;
  secondCount: number;
  votedBy: Record<number, number>;
};

/** What its writer says in a post. Each topic fills other fields. */
export type PostContent = {
  type: number;
  cafeId: number;
  memberId: number;
  title: string;
  blocks: Block[];
  /** A mixed body keeps the order of its blocks; a plain one shows its texts, then pictures and links. */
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

/** What readers do to a post or a comment. `likeCount` includes people who have no record. */
export type Reactions = {
  likeCount: number;
  likedBy: number[];
  reportedBy: number[];
  hiddenByReports?: boolean;
};

type RecordBase = {
  id: number;
  /** In milliseconds. */
  createdAt: number;
};

export type PostRecord = RecordBase &
  PostContent &
  Reactions & {
    viewCount: number;
    /** The members who are told of new comments. */
    alarmFor: number[];
    hot?: boolean;
    deleted?: boolean;
  };

export type CommentContent = {
  postId: number;
  /** The root comment of a reply. */
  parentId: number | null;
  memberId: number;
  text: string;
  image?: Photo;
  link?: Link;
};

export type CommentRecord = RecordBase & CommentContent & Reactions;

/** The all-users board and the partner's have the first five fields only. */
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
  /** Their lists leave the cafe out. */
  reportedBy?: number[];
};

/** Something that a member is to be told of. The kinds are those of the community's notifications. */
export type CommentNotification = {
  kind: 'comment' | 'recomment' | 'bestcomment';
  /** Who is told. */
  memberId: number;
  postId: number;
  commentId: number;
  createdAt: number;
};
