import type { RequestFailure } from '@/core/api/requestFailure';
import type { LoadError } from '@/core/state/loadReducers';

import type { CommentDrafts } from './commentDrafts';
import type { CommentPageQuery } from './communityDetailApi';
import type { UploadedImage } from './editorState';
import type { CommentPage, CommunityPost, CommunityPostSummary, IdParam } from './types';

/** The server's `error_code` if a suspended member sends a post or a comment. */
export const SUSPENDED_ERROR_CODE = 206;

/** For a suspended member, this is the server's reply. Its `message` says how long the suspension lasts. */
type CommentWriteError = (Partial<RequestFailure> & { error_code?: number | null }) | null;

const noComments: Partial<CommentPage> = {};
const noAnswer: unknown = {};
const noError = {} as LoadError;

export const initialPostState = {
  isCommunityDetailDataFetching: false,
  communityDetailData: {} as Partial<CommunityPost>,
  communityDetailErrorData: noError,

  isCommunityDetailHotDataFetching: false,
  communityDetailHotData: [] as CommunityPostSummary[],
  communityDetailHotErrorData: noError,

  /** The ID of the post to which the comments, the best comments and the HOT posts below belong. */
  commentedPostId: null as number | null,
  /** The latest request for a page of comments. It may still be pending. */
  commentPageQuery: null as CommentPageQuery | null,
  /** The page and the order of the comments on the screen. Empty until the post's first comments are loaded. */
  shownComments: {} as { commentPageQuery?: CommentPageQuery | null; commentSorting?: string },
  /** The ID of the first comment of the open thread, also while the thread loads and after a failure. */
  threadId: null as number | null,

  isCommentDataFetching: false,
  commentData: noComments,
  commentErrorData: noError,

  isBestCommentDataFetching: false,
  bestCommentData: noComments,
  bestCommentErrorData: noError,

  isCommentDetailDataFetching: false,
  commentDetailData: noComments,
  commentDetailErrorData: noError,

  // Don't use the flags `is…Request` and `is…Requesting` below. To learn whether a request is pending, call `isRunning`
  // or `useIsRunning` of `takeUnlessRunning.ts`.
  isCommentSubmitRequesting: false,
  commentSubmitData: noAnswer,
  commentSubmitErrorData: {} as CommentWriteError,

  isCommentEditSubmitRequesting: false,
  commentEditSubmitData: noAnswer,
  commentEditSubmitErrorData: {} as CommentWriteError,

  isCommentDeleteRequesting: false,
  commentDeleteData: noAnswer,
  commentDeleteErrorData: noError,

  isCommentPushRequesting: false,
  commentPushData: noAnswer,
  commentPushErrorData: noError,

  isContentReportRequesting: false,
  contentReportData: noAnswer,
  contentReportErrorData: noError,

  isCommentReportRequesting: false,
  commentReportData: noAnswer,
  commentReportErrorData: noError,

  isContentLikeRequest: false,
  contentLikeData: noAnswer,
  contentLikeErrorData: noError,

  isCommentLikeRequest: false,
  commentLikeData: noAnswer,
  commentLikeErrorData: noError,

  isCommentImageUploadRequesting: false,
  commentImageUploadData: {} as Partial<UploadedImage>,
  commentImageUploadErrorData: noError,

  commentDrafts: {} as CommentDrafts,
  /** The label of the order that the user has chosen for the comments. Empty until a post has been opened. */
  commentSorting: '',
  isAlarmOn: false,
  /** The ID of the comment whose like was tapped last. An empty object if there is none. */
  lastCommentLikeData: {} as IdParam | Record<string, never>,
};

export type CommunityDetailState = typeof initialPostState;
