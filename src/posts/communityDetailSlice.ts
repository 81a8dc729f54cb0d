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
import { readBlocks } from './memberContent';
import { isSamePost, flattenComments } from './postFacts';
import type { CommentPage, CommunityComment, CommunityPost, IdParam, YesNo } from './types';

export type CommentWrite = {
  type: IdParam;
  contentId: IdParam;
  /** The thread's root, from the thread screen only. */
  commentId?: IdParam;
  order?: CommentOrder;
  body: CommentBody;
  scrollToEnd?: () => void;
};

/** `mainCommentId` is the thread's root, from the thread screen only. */
export type CommentTarget = CommentKey & { order?: CommentOrder; mainCommentId?: IdParam };
export type CommentLike = CommentTarget & { body: LikeBody };
/** `onUndone` tells the screen that the like has gone back to what it was. */
export type ContentLike = PostKey & { body: LikeBody; onUndone?: () => void };

/** For a screen that goes on once the server has agreed. The saga tells of a failure itself. */
export type WithOnDone = { onDone?: () => void };
export type AlarmSwitch = PostKey & { body: { push: YesNo } } & WithOnDone;

/** `target` is the key of the draft. Its photo may be another one meanwhile, so `imagePath` tells which is sent. */
export type PhotoUpload = { target: string; imagePath: string; type?: IdParam; body: FormData };

const family = <Query>() => createLoadReducers<State, Query>(initialPostState);
/** For what a screen shows: a reload that fails takes nothing away. */
const lastingFamily = <Query>() => createLoadReducers<State, Query>(initialPostState, { keepsData: true });

const post = family<PostKey & ReloadOptions>()('CommunityDetailData', [
  'isCommunityDetailDataFetching',
  'communityDetailData',
  'communityDetailErrorData',
]);
const commentPage = lastingFamily<CommentPageQuery>()('CommentData', [
  'isCommentDataFetching',
  'commentData',
  'commentErrorData',
]);
const thread = lastingFamily<ThreadKey>()('CommentDetailData', [
  'isCommentDetailDataFetching',
  'commentDetailData',
  'commentDetailErrorData',
]);

const set =
  <Field extends keyof State>(field: Field) =>
  (state: State, { payload }: PayloadAction<State[Field]>) => {
    state[field] = payload;
  };

/** A suspension is shown until the next post or thread is loaded. */
function forgetWriteErrors(state: State): void {
  state.commentSubmitErrorData = null;
  state.commentEditSubmitErrorData = null;
}

/** These lists don't name their post, so those of the former one must go before they are taken for this one's. */
function turnToPost(state: State, id: number): void {
  if (state.commentedPostId === id) return;
  const { commentData, commentErrorData, bestCommentData, bestCommentErrorData, communityDetailHotData } =
    initialPostState;
  Object.assign(state, {
    commentedPostId: id,
    shownComments: {},
    commentData,
    commentErrorData,
    bestCommentData,
    bestCommentErrorData,
    communityDetailHotData,
  });
}

function noteShownComments(state: State): void {
  const { commentPageQuery, commentSorting } = state;
  state.shownComments = { commentPageQuery, commentSorting };
}

/** Throws when `extra` is no JSON, so that such a post counts as a failed load. */
export function withMixedContent(loaded: Partial<CommunityPost>): Partial<CommunityPost> {
  const blocks: unknown = typeof loaded.extra === 'string' && loaded.extra && JSON.parse(loaded.extra);
  const mixedContent = readBlocks(blocks);
  return mixedContent ? { ...loaded, mixedContent } : loaded;
}

const countLike = (count = 0, isLike: YesNo) => Math.max(0, count + (isLike === 'Y' ? 1 : -1));

function markLike(comments: CommunityComment[] = [], { commentId, body }: CommentLike): void {
  const comment = comments.find(({ id_comment_info }) => id_comment_info === Number(commentId));
  if (!comment || comment.like_yn === body.is_like) return;
  comment.like_cnt = countLike(comment.like_cnt, body.is_like);
  comment.like_yn = body.is_like;
}

/** The open post with its comments, which all post screens of the stack share, and what is being written. */
export const communityDetailSlice = createSlice({
  name: 'CommunityDetail',
  initialState: initialPostState,
  reducers: {
    ...post,
    handleCommunityDetailDataLoadAction: (state, action: PayloadAction<PostKey & ReloadOptions>) => {
      post.handleCommunityDetailDataLoadAction(state, action);
      forgetWriteErrors(state);
    },
    handleCommunityDetailDataSuccessAction: (state, { payload }: PayloadAction<Partial<CommunityPost>>) => {
      state.communityDetailData = withMixedContent(payload);
      state.isCommunityDetailDataFetching = false;
    },
    handleCommunityDetailDataFailureAction: (state, action: PayloadAction<RequestFailure>) => {
      const held = state.communityDetailData;
      post.handleCommunityDetailDataFailureAction(state, action);
      // Another post must not stand in for the one that did not come.
      if (isSamePost(held, state.commentedPostId ?? NaN)) state.communityDetailData = held;
    },
    handleCommunityDetailDataSetAction: set('communityDetailData'),

    ...lastingFamily<PostKey>()('CommunityDetailHotData', [
      'isCommunityDetailHotDataFetching',
      'communityDetailHotData',
      'communityDetailHotErrorData',
    ]),
    ...commentPage,
    handleCommentDataLoadAction: (state, action: PayloadAction<CommentPageQuery>) => {
      turnToPost(state, Number(action.payload.id));
      state.commentPageQuery = action.payload;
      commentPage.handleCommentDataLoadAction(state, action);
    },
    // Every like loads the page again. Comments that it repeats stay the same records, and don't render.
    handleCommentDataSuccessAction: (state, { type, payload }: PayloadAction<Partial<CommentPage>>) => {
      const shown = original(state)?.commentData;
      // Another page than the one that was asked for, if that is gone.
      if (state.commentPageQuery) state.commentPageQuery.pageNum = payload.current_page;
      commentPage.handleCommentDataSuccessAction(state, { type, payload: replaceEqualDeep(shown, payload) });
      noteShownComments(state);
    },
    handleCommentDataFailureAction: (state, action: PayloadAction<RequestFailure>) => {
      commentPage.handleCommentDataFailureAction(state, action);
      // The page before it still shows, in its order.
      Object.assign(state, state.shownComments);
      noteShownComments(state);
    },
    ...lastingFamily<PostKey & ReloadOptions>()('BestCommentData', [
      'isBestCommentDataFetching',
      'bestCommentData',
      'bestCommentErrorData',
    ]),

    ...thread,
    handleCommentDetailDataLoadAction: (state, action: PayloadAction<ThreadKey>) => {
      state.threadId = Number(action.payload.commentId);
      thread.handleCommentDetailDataLoadAction(state, action);
      forgetWriteErrors(state);
    },
    handleCommentDetailDataResetAction: (state) => {
      state.commentDetailData = {};
      state.threadId = null;
      forgetWriteErrors(state);
    },

    ...family<CommentWrite>()(
      'CommentSubmit',
      ['isCommentSubmitRequesting', 'commentSubmitData', 'commentSubmitErrorData'],
      'Request',
    ),
    ...family<CommentWrite>()(
      'CommentEditSubmit',
      ['isCommentEditSubmitRequesting', 'commentEditSubmitData', 'commentEditSubmitErrorData'],
      'Request',
    ),
    ...family<CommentTarget>()(
      'CommentDelete',
      ['isCommentDeleteRequesting', 'commentDeleteData', 'commentDeleteErrorData'],
      'Request',
    ),
    ...family<AlarmSwitch>()(
      'CommentPush',
      ['isCommentPushRequesting', 'commentPushData', 'commentPushErrorData'],
      'Request',
    ),
    ...family<PostKey & WithOnDone>()(
      'ContentReport',
      ['isContentReportRequesting', 'contentReportData', 'contentReportErrorData'],
      'Request',
    ),
    ...family<CommentKey & WithOnDone>()(
      'CommentReport',
      ['isCommentReportRequesting', 'commentReportData', 'commentReportErrorData'],
      'Request',
    ),

    ...family<ContentLike>()(
      'ContentLike',
      ['isContentLikeRequest', 'contentLikeData', 'contentLikeErrorData'],
      'Request',
    ),
    handleContentLikeSetAction: (
      { communityDetailData: held },
      { payload: { id, is_like } }: PayloadAction<{ id: IdParam } & LikeBody>,
    ) => {
      if (!isSamePost(held, id) || held.is_like === is_like) return;
      held.is_like = is_like;
      held.like_cnt = countLike(held.like_cnt, is_like);
    },

    ...family<CommentLike>()(
      'CommentLike',
      ['isCommentLikeRequest', 'commentLikeData', 'commentLikeErrorData'],
      'Request',
    ),
    handleCommentLikeSetAction: (state, { payload }: PayloadAction<CommentLike>) => {
      markLike(flattenComments(state.commentData.infos), payload);
      markLike(state.bestCommentData.infos, payload);
      if (payload.mainCommentId) markLike(flattenComments(state.commentDetailData.infos), payload);
    },
    handleLastCommentLikeDataSetAction: set('lastCommentLikeData'),

    ...family<PhotoUpload>()(
      'CommentImageUpload',
      ['isCommentImageUploadRequesting', 'commentImageUploadData', 'commentImageUploadErrorData'],
      '',
    ),

    /** The first change begins the draft. */
    handleCommentChangeAction: (
      { commentDrafts: drafts },
      { payload }: PayloadAction<{ draftKey: string; change: Partial<CommentDraft> }>,
    ) => {
      const draft = { ...drafts[payload.draftKey], ...payload.change };
      // What is written into the empty field is something new.
      if (!draft.text && !draft.photo?.imagePath) delete draft.mayHaveArrived;
      drafts[payload.draftKey] = draft;
    },
    /** Those that were kept on the device. What has been typed or attached since stays. */
    handleCommentDraftsRestoreAction: (
      { commentDrafts: drafts },
      { payload }: PayloadAction<CommentDrafts>,
    ) => {
      for (const [draftKey, kept] of Object.entries(payload))
        drafts[draftKey] = { ...kept, ...drafts[draftKey] };
    },
    handleCommentDraftClearAction: (state, { payload: draftKey }: PayloadAction<string>) => {
      delete state.commentDrafts[draftKey];
    },
    handleCommentSortingSetAction: set('commentSorting'),
    handleIsAlarmOnSetAction: set('isAlarmOn'),
  },
  extraReducers: (builder) =>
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
