import { createSlice, original, type PayloadAction } from '@reduxjs/toolkit';
import { replaceEqualDeep } from '@tanstack/react-query';

import type { RequestFailure } from '@/core/api/requestFailure';
import { memberChangeAction } from '@/core/session/authSlice';
import { createLoadReducers } from '@/core/state/loadReducers';

import type { CommentDraft, CommentDrafts } from './commentDrafts';
import type {
  CommentBody,
  CommentKey,
  CommentOrder,
  CommentPageQuery,
  LikeBody,
  PostKey,
  ReloadOptions,
  ThreadKey,
} from './communityDetailApi';
import { initialPostState, type CommunityDetailState as State } from './communityDetailState';
import { sanitizeBlocks } from './memberContent';
import { changeCount, isSamePost, flattenComments } from './postFacts';
import type { CommentPage, CommunityComment, CommunityPost, IdParam, YesNo } from './types';

/** A new comment, or an edit, to be sent. */
export type CommentWrite = {
  type: IdParam;
  contentId: IdParam;
  /** The ID of the thread's first comment. Only set on the screen that shows a single thread. */
  commentId?: IdParam;
  order?: CommentOrder;
  body: CommentBody;
  scrollToEnd?: () => void;
};

/** A comment to delete or like. On the screen of a single thread, `mainCommentId` is the ID of its first comment. */
export type CommentTarget = CommentKey & { order?: CommentOrder; mainCommentId?: IdParam };
export type CommentLike = CommentTarget & { body: LikeBody };
/** `onUndone` is called if the request has failed, so that the like was taken back. */
export type ContentLike = PostKey & { body: LikeBody; onUndone?: () => void };

/** `onDone` is called after a success. After a failure, the saga shows a toast. */
export type WithOnDone = { onDone?: () => void };
export type AlarmSwitch = PostKey & { body: { push: YesNo } } & WithOnDone;

/**
 * A photo for a comment. `target` is the key of the comment's draft, and `imagePath` is the file on the device. If the
 * draft has another file after the upload, the user has replaced the photo.
 */
export type PhotoUpload = { target: string; imagePath: string; type?: IdParam; body: FormData };

/** Makes the reducers of one request: its start, its success and its failure. See `createLoadReducers`. */
const createReducers = <Query>() => createLoadReducers<State, Query>(initialPostState);
/** Like `createReducers`, but the loaded data stay in the store if a reload fails. */
const createReducersThatKeepData = <Query>() =>
  createLoadReducers<State, Query>(initialPostState, { keepsData: true });

const postReducers = createReducers<PostKey & ReloadOptions>()('CommunityDetailData', [
  'isCommunityDetailDataFetching',
  'communityDetailData',
  'communityDetailErrorData',
]);
const commentPageReducers = createReducersThatKeepData<CommentPageQuery>()('CommentData', [
  'isCommentDataFetching',
  'commentData',
  'commentErrorData',
]);
const threadReducers = createReducersThatKeepData<ThreadKey>()('CommentDetailData', [
  'isCommentDetailDataFetching',
  'commentDetailData',
  'commentDetailErrorData',
]);

/** Makes a reducer that replaces one field of the state with the payload. */
const createFieldSetter =
  <Field extends keyof State>(field: Field) =>
  (state: State, { payload }: PayloadAction<State[Field]>) => {
    state[field] = payload;
  };

/**
 * Clears the errors of the last comment and the last edit, for example that the member is suspended. Call this when a
 * post or a thread loads.
 */
function clearWriteErrors(state: State): void {
  state.commentSubmitErrorData = null;
  state.commentEditSubmitErrorData = null;
}

/** Clears the comments and the HOT posts of the previous post, so that they don't appear on the next one. */
function clearListsOfOtherPost(state: State, postId: number): void {
  if (state.commentedPostId === postId) return;
  const { commentData, commentErrorData, bestCommentData, bestCommentErrorData, communityDetailHotData } =
    initialPostState;
  Object.assign(state, {
    commentedPostId: postId,
    shownComments: {},
    commentData,
    commentErrorData,
    bestCommentData,
    bestCommentErrorData,
    communityDetailHotData,
  });
}

/** Remembers the page and the order of the shown comments. They are restored if another page can't be loaded. */
function saveShownPage(state: State): void {
  const { commentPageQuery, commentSorting } = state;
  state.shownComments = { commentPageQuery, commentSorting };
}

/** Parses the post's `extra`, which contains its text, photos and links as JSON. Throws if it is no JSON. */
export function addParsedBody(post: Partial<CommunityPost>): Partial<CommunityPost> {
  const blocks: unknown = typeof post.extra === 'string' && post.extra && JSON.parse(post.extra);
  const mixedContent = sanitizeBlocks(blocks);
  return mixedContent ? { ...post, mixedContent } : post;
}

const countWithNewLike = <Count>(count: Count, isLike: YesNo) => changeCount(count, isLike === 'Y' ? 1 : -1);

function setCommentLike(comments: CommunityComment[] = [], { commentId, body }: CommentLike): void {
  const comment = comments.find(({ id_comment_info }) => id_comment_info === Number(commentId));
  if (!comment || comment.like_yn === body.is_like) return;
  comment.like_cnt = countWithNewLike(comment.like_cnt, body.is_like);
  comment.like_yn = body.is_like;
}

/**
 * The open post with its comments, and the comments that the user has not sent yet. All open post screens share this
 * slice.
 */
export const communityDetailSlice = createSlice({
  name: 'CommunityDetail',
  initialState: initialPostState,
  reducers: {
    ...postReducers,
    handleCommunityDetailDataLoadAction: (state, action: PayloadAction<PostKey & ReloadOptions>) => {
      postReducers.handleCommunityDetailDataLoadAction(state, action);
      clearWriteErrors(state);
    },
    handleCommunityDetailDataSuccessAction: (state, { payload }: PayloadAction<Partial<CommunityPost>>) => {
      state.communityDetailData = addParsedBody(payload);
      state.isCommunityDetailDataFetching = false;
    },
    handleCommunityDetailDataFailureAction: (state, action: PayloadAction<RequestFailure>) => {
      const loadedPost = state.communityDetailData;
      postReducers.handleCommunityDetailDataFailureAction(state, action);
      // After a failed reload, the post stays visible. If this was its first load, `loadedPost` is the previous post.
      const isReload = isSamePost(loadedPost, state.commentedPostId ?? NaN);
      if (isReload) state.communityDetailData = loadedPost;
    },
    handleCommunityDetailDataSetAction: createFieldSetter('communityDetailData'),

    ...createReducersThatKeepData<PostKey>()('CommunityDetailHotData', [
      'isCommunityDetailHotDataFetching',
      'communityDetailHotData',
      'communityDetailHotErrorData',
    ]),
    ...commentPageReducers,
    handleCommentDataLoadAction: (state, action: PayloadAction<CommentPageQuery>) => {
      clearListsOfOtherPost(state, Number(action.payload.id));
      state.commentPageQuery = action.payload;
      commentPageReducers.handleCommentDataLoadAction(state, action);
    },
    // The comments reload after each like. `replaceEqualDeep` keeps the objects of unchanged comments, so that React
    // doesn't render them again.
    handleCommentDataSuccessAction: (state, { type, payload }: PayloadAction<Partial<CommentPage>>) => {
      const shownPage = original(state)?.commentData;
      // If the requested page no longer exists, `payload` is an earlier page.
      if (state.commentPageQuery) state.commentPageQuery.pageNum = payload.current_page;
      commentPageReducers.handleCommentDataSuccessAction(state, {
        type,
        payload: replaceEqualDeep(shownPage, payload),
      });
      saveShownPage(state);
    },
    handleCommentDataFailureAction: (state, action: PayloadAction<RequestFailure>) => {
      commentPageReducers.handleCommentDataFailureAction(state, action);
      // The screen still shows the previous page, so restore its number and order.
      Object.assign(state, state.shownComments);
      saveShownPage(state);
    },
    ...createReducersThatKeepData<PostKey & ReloadOptions>()('BestCommentData', [
      'isBestCommentDataFetching',
      'bestCommentData',
      'bestCommentErrorData',
    ]),

    ...threadReducers,
    handleCommentDetailDataLoadAction: (state, action: PayloadAction<ThreadKey>) => {
      state.threadId = Number(action.payload.commentId);
      threadReducers.handleCommentDetailDataLoadAction(state, action);
      clearWriteErrors(state);
    },
    handleCommentDetailDataResetAction: (state) => {
      state.commentDetailData = {};
      state.threadId = null;
      clearWriteErrors(state);
    },

    ...createReducers<CommentWrite>()(
      'CommentSubmit',
      ['isCommentSubmitRequesting', 'commentSubmitData', 'commentSubmitErrorData'],
      'Request',
    ),
    ...createReducers<CommentWrite>()(
      'CommentEditSubmit',
      ['isCommentEditSubmitRequesting', 'commentEditSubmitData', 'commentEditSubmitErrorData'],
      'Request',
    ),
    ...createReducers<CommentTarget>()(
      'CommentDelete',
      ['isCommentDeleteRequesting', 'commentDeleteData', 'commentDeleteErrorData'],
      'Request',
    ),
    ...createReducers<AlarmSwitch>()(
      'CommentPush',
      ['isCommentPushRequesting', 'commentPushData', 'commentPushErrorData'],
      'Request',
    ),
    ...createReducers<PostKey & WithOnDone>()(
      'ContentReport',
      ['isContentReportRequesting', 'contentReportData', 'contentReportErrorData'],
      'Request',
    ),
    ...createReducers<CommentKey & WithOnDone>()(
      'CommentReport',
      ['isCommentReportRequesting', 'commentReportData', 'commentReportErrorData'],
      'Request',
    ),

    ...createReducers<ContentLike>()(
      'ContentLike',
      ['isContentLikeRequest', 'contentLikeData', 'contentLikeErrorData'],
      'Request',
    ),
    handleContentLikeSetAction: (
      { communityDetailData: post },
      { payload: { id, is_like } }: PayloadAction<{ id: IdParam } & LikeBody>,
    ) => {
      if (!isSamePost(post, id) || post.is_like === is_like) return;
      post.is_like = is_like;
      post.like_cnt = countWithNewLike(post.like_cnt, is_like);
    },

    ...createReducers<CommentLike>()(
      'CommentLike',
      ['isCommentLikeRequest', 'commentLikeData', 'commentLikeErrorData'],
      'Request',
    ),
    handleCommentLikeSetAction: (state, { payload }: PayloadAction<CommentLike>) => {
      setCommentLike(flattenComments(state.commentData.infos), payload);
      setCommentLike(state.bestCommentData.infos, payload);
      if (payload.mainCommentId) setCommentLike(flattenComments(state.commentDetailData.infos), payload);
    },
    handleLastCommentLikeDataSetAction: createFieldSetter('lastCommentLikeData'),

    ...createReducers<PhotoUpload>()(
      'CommentImageUpload',
      ['isCommentImageUploadRequesting', 'commentImageUploadData', 'commentImageUploadErrorData'],
      '',
    ),

    /** Changes the draft with this key, or creates it. */
    handleCommentChangeAction: (
      { commentDrafts: drafts },
      { payload }: PayloadAction<{ draftKey: string; change: Partial<CommentDraft> }>,
    ) => {
      const draft = { ...drafts[payload.draftKey], ...payload.change };
      // `mayHaveArrived` says that the server may already have this comment. An empty input begins a new comment.
      const isEmpty = !draft.text && !draft.photo?.imagePath;
      if (isEmpty) delete draft.mayHaveArrived;
      drafts[payload.draftKey] = draft;
    },
    /** Adds the drafts that were stored on the device. What the user has typed meanwhile takes precedence. */
    handleCommentDraftsRestoreAction: (
      { commentDrafts: drafts },
      { payload }: PayloadAction<CommentDrafts>,
    ) => {
      for (const [draftKey, stored] of Object.entries(payload))
        drafts[draftKey] = { ...stored, ...drafts[draftKey] };
    },
    handleCommentDraftClearAction: (state, { payload: draftKey }: PayloadAction<string>) => {
      delete state.commentDrafts[draftKey];
    },
    handleCommentSortingSetAction: createFieldSetter('commentSorting'),
    handleIsAlarmOnSetAction: createFieldSetter('isAlarmOn'),
  },
  extraReducers: (builder) =>
    // Posts and comments contain the likes and votes of the signed-in member, so a login or logout clears them.
    builder.addCase(memberChangeAction, ({ commentSorting, commentDrafts, threadId }) => ({
      ...initialPostState,
      commentSorting,
      commentDrafts,
      threadId,
    })),
});

export const {
  handleCommunityDetailDataLoadAction,
  handleCommunityDetailDataSuccessAction,
  handleCommunityDetailHotDataLoadAction,
  handleCommentDataLoadAction,
  handleBestCommentDataLoadAction,
  handleCommentDetailDataLoadAction,
  handleCommentChangeAction,
  handleCommentSortingSetAction,
  handleIsAlarmOnSetAction,
  handleCommentDraftClearAction,
  handleCommentDetailDataResetAction,
} = communityDetailSlice.actions;
