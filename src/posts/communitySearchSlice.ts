import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { hanldeModifyUserInfoSuccessAction } from '@/accounts/userSlice';
import type { RequestFailure } from '@/core/api/requestFailure';
import type { LoadError } from '@/core/state/loadReducers';

import { handleCommunityDetailDataSuccessAction } from './communityDetailSlice';
import type { CafeListItem } from './forums';
import { postChangeAction, type PostChange } from './postChange';
import { isSamePost } from './postFacts';
import type { CafePostSearch, CafePostsQuery, CafeSearch, PostSearch } from './postListApi';
import type { CommunityPageInfo, CommunityPostSummary, PagedReply } from './types';

type PostsAction = PayloadAction<PagedReply<CommunityPostSummary>>;
type FailureAction = PayloadAction<RequestFailure>;

const noPage: Partial<CommunityPageInfo> = {};
const noError = {} as LoadError;

/** The lists of search results are null while they load. */
const initialState = {
  isSearchPostFetching: false,
  searchPostList: [] as CommunityPostSummary[] | null,
  searchPostPageData: noPage,
  searchPostErrorData: noError,

  isSearchForumFetching: false,
  searchForumList: [] as CafeListItem[] | null,
  searchForumPageData: noPage,
  searchForumErrorData: noError,
  lastCafeSearch: null as CafeSearch | null,

  isSearchCafePostFetching: false,
  searchCafePostList: [] as CommunityPostSummary[] | null,
  searchCafePostPageData: noPage,
  searchCafePostErrorData: noError,

  isForumDetailFetching: false,
  isForumDetailFetched: false,
  isForumDetailInfiniteFetching: false,
  forumDetailList: [] as CommunityPostSummary[],
  forumDetailPageData: noPage,
  forumDetailErrorData: noError as LoadError | string,

  /** For the ID of each post, the highest number of views that the server has sent. See `withHighestViews`. */
  viewCounts: {} as Record<number, number>,

  /** The latest change of any post. `useSendPostChangesToPage` reports it to the hosted pages that list posts. */
  lastPostChange: null as PostChange | null,
};

type State = typeof initialState;

function endCafePostsLoad(state: State, isFetched: boolean): void {
  state.isForumDetailFetching = false;
  state.isForumDetailInfiniteFetching = false;
  state.isForumDetailFetched = isFetched;
}

/**
 * Returns the received post with the highest number of views that is known for it, and stores this number in
 * `viewCounts`. Views only increase, so a lower number is outdated. For example, a user opens a post while the list of
 * posts is loading. If the list arrives last, its number doesn't include this view.
 */
function withHighestViews<Post extends Partial<CommunityPostSummary>>(
  { viewCounts }: State,
  post: Post,
): Post {
  const { id_contents: id, view_cnt: received } = post;
  if (!id) return post;
  const isHighest = typeof received === 'number' && received >= (viewCounts[id] ?? 0);
  if (isHighest) viewCounts[id] = received;
  return { ...post, view_cnt: viewCounts[id] ?? received };
}

/** Ends the search for posts without a result: after a failure, or when the user clears the search. */
function clearPostSearch(state: State, error: LoadError): void {
  state.isSearchPostFetching = false;
  state.searchPostList = [];
  state.searchPostPageData = noPage;
  state.searchPostErrorData = error;
}

function clearCafeSearch(state: State, error: LoadError): void {
  state.isSearchForumFetching = false;
  state.searchForumList = [];
  state.searchForumErrorData = error;
}

/** The results of the three searches, and the posts of the open cafe. */
export const newCommunitySlice = createSlice({
  name: 'NewCommunity',
  initialState,
  reducers: {
    handleSearchPostListLoadAction: (state, _: PayloadAction<PostSearch>) => {
      state.isSearchPostFetching = true;
      state.searchPostList = null;
      state.searchPostErrorData = noError;
    },
    handleSearchPostListSuccessAction: (state, { payload }: PostsAction) => {
      state.isSearchPostFetching = false;
      state.searchPostList = payload.data;
      state.searchPostPageData = payload.page ?? noPage;
    },
    handleSearchPostListFailureAction: (state, { payload }: FailureAction) => clearPostSearch(state, payload),
    handleSearchPostClearAction: (state) => clearPostSearch(state, noError),

    handleSearchForumListLoadAction: (state, { payload }: PayloadAction<CafeSearch>) => {
      state.lastCafeSearch = payload;
      state.isSearchForumFetching = true;
      state.searchForumList = null;
      state.searchForumErrorData = noError;
    },
    handleSearchForumListSuccessAction: (state, { payload }: PayloadAction<PagedReply<CafeListItem>>) => {
      state.isSearchForumFetching = false;
      state.searchForumList = payload.data;
      state.searchForumPageData = payload.page ?? noPage;
    },
    handleSearchForumListFailureAction: (state, { payload }: FailureAction) =>
      clearCafeSearch(state, payload),
    handleSearchForumClearAction: (state) => {
      clearCafeSearch(state, noError);
      state.searchForumPageData = noPage;
      state.lastCafeSearch = null;
    },

    handleSearchCafePostListLoadAction: (state, _: PayloadAction<CafePostSearch>) => {
      state.isSearchCafePostFetching = true;
      state.searchCafePostList = null;
      state.searchCafePostErrorData = noError;
    },
    handleSearchCafePostListSuccessAction: (state, { payload }: PostsAction) => {
      state.isSearchCafePostFetching = false;
      state.searchCafePostList = payload.data;
      state.searchCafePostPageData = payload.page ?? noPage;
    },
    handleSearchCafePostListFailureAction: (state, { payload }: FailureAction) => {
      state.isSearchCafePostFetching = false;
      state.searchCafePostList = [];
      state.searchCafePostPageData = noPage;
      state.searchCafePostErrorData = payload;
    },

    handleForumDetailListLoadAction: (state, _: PayloadAction<CafePostsQuery>) => {
      state.isForumDetailFetching = true;
      state.isForumDetailFetched = false;
      state.isForumDetailInfiniteFetching = false;
      state.forumDetailErrorData = null;
    },
    handleForumDetailListSuccessAction: (state, { payload }: PostsAction) => {
      endCafePostsLoad(state, true);
      state.forumDetailList = payload.data.map((post) => withHighestViews(state, post));
      state.forumDetailPageData = payload.page ?? noPage;
    },
    handleForumDetailListFailureAction: (state, { payload }: FailureAction) => {
      endCafePostsLoad(state, false);
      state.forumDetailList = [];
      state.forumDetailErrorData = payload;
    },

    handleForumDetailInfiniteListLoadAction: (state, _: PayloadAction<Required<CafePostsQuery>>) => {
      state.isForumDetailFetching = true;
      state.isForumDetailInfiniteFetching = true;
      state.forumDetailErrorData = null;
    },
    handleForumDetailInfiniteListSuccessAction: (state, { payload }: PostsAction) => {
      endCafePostsLoad(state, true);
      state.forumDetailList.push(...payload.data.map((post) => withHighestViews(state, post)));
      state.forumDetailPageData = payload.page ?? noPage;
    },
    handleForumDetailInfiniteListFailureAction: (
      state,
      { payload }: PayloadAction<RequestFailure | string>,
    ) => {
      endCafePostsLoad(state, true);
      state.forumDetailErrorData = payload;
    },

    handleForumDetailListClearAction: (state) => {
      endCafePostsLoad(state, false);
      state.forumDetailList = [];
      state.forumDetailErrorData = noError;
    },
  },
  extraReducers: (builder) =>
    builder
      // An opened post comes with its current numbers of comments and views. Update the lists that show the same post.
      .addCase(handleCommunityDetailDataSuccessAction, (state, { payload }) => {
        const post = withHighestViews(state, payload);
        for (const posts of [state.forumDetailList, state.searchPostList, state.searchCafePostList]) {
          const row = posts?.find(({ id_contents }) => id_contents === post.id_contents);
          if (!row) continue;
          row.reply_cnt = post.reply_cnt ?? row.reply_cnt;
          row.view_cnt = post.view_cnt ?? row.view_cnt;
        }
      })
      // The member may have a new nickname, which lists of posts show. An empty object makes hosted pages update all
      // their posts.
      .addCase(hanldeModifyUserInfoSuccessAction, (state) => {
        state.lastPostChange = {};
      })
      .addCase(postChangeAction, (state, { payload }) => {
        state.lastPostChange = payload;
        /** Returns true if the list contained the deleted post. */
        const removeDeletedPost = (posts: CommunityPostSummary[] | null): boolean => {
          const index = posts?.findIndex((post) => isSamePost(post, payload.deletedId)) ?? -1;
          if (index < 0) return false;
          posts!.splice(index, 1);
          return true;
        };
        removeDeletedPost(state.forumDetailList);
        for (const key of ['searchPost', 'searchCafePost'] as const) {
          const page = state[`${key}PageData`];
          const wasInList = removeDeletedPost(state[`${key}List`]);
          if (wasInList && page.contents_total) page.contents_total -= 1;
        }
      }),
});

export const {
  handleSearchPostClearAction,
  handleSearchForumListSuccessAction,
  handleSearchForumClearAction,
  handleForumDetailListLoadAction,
  handleForumDetailListSuccessAction,
  handleForumDetailInfiniteListLoadAction,
  handleForumDetailListClearAction,
} = newCommunitySlice.actions;
