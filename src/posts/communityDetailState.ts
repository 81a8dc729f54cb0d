import type { RequestFailure } from '@/core/api/requestFailure';
import type { LoadError } from '@/core/state/loadReducers';

import type { CommentDrafts } from './commentDrafts';
import type { CommentPageQuery } from './communityDetailApi';
import type { UploadedImage } from './editorState';
import type { CommentPage, CommunityPost, CommunityPostSummary, IdParam } from './types';

/** The `error_code` with which a suspended member's writing is refused. */
export const SUSPENDED = 206;

/** For a suspended member it is the body of the refusal, whose `message` tells for how long. */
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

  /** The post that the comments, the best comments and the HOT posts stand under. */
  commentedPostId: null as number | null,
  /** The page of comments that was asked for last, which may still be on its way. */
  commentPageQuery: null as CommentPageQuery | null,
  /** The place and the order of the comments that show. Nothing until the post's first answer. */
  shownComments: {} as { commentPageQuery?: CommentPageQuery | null; commentSorting?: string },
  /** The root of the open thread, which may still be on its way, or have failed. */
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

  // The flags `is…Request` and `is…Requesting`, like those of what the editor sends, only belong to the shape of the
  // store: build nothing on them. `takeUnlessRunning` decides whether something is sent, and `useIsRunning` tells the screens.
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
  /** The label of the chosen order. */
  commentSorting: '',
  isAlarmOn: false,
  /** The id of the comment that was liked last. */
  lastCommentLikeData: {} as IdParam | Record<string, never>,
};

export type CommunityDetailState = typeof initialPostState;
