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

type Posts = PayloadAction<PagedReply<CommunityPostSummary>>;
type Failed = PayloadAction<RequestFailure>;

const noPage: Partial<CommunityPageInfo> = {};
const noError = {} as LoadError;

/** A search's list is null while it loads. */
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

  /** Hosted pages that list posts are told of it. */
  lastPostChange: null as PostChange | null,
};

type State = typeof initialState;

function endCafePostsLoad(state: State, isFetched: boolean): void {
  state.isForumDetailFetching = false;
  state.isForumDetailInfiniteFetching = false;
  state.isForumDetailFetched = isFetched;
}

function emptyPostSearch(state: State, error: LoadError): void {
  state.isSearchPostFetching = false;
  state.searchPostList = [];
  state.searchPostPageData = noPage;
  state.searchPostErrorData = error;
}

function emptyCafeSearch(state: State, error: LoadError): void {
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
    handleSearchPostListSuccessAction: (state, { payload }: Posts) => {
      state.isSearchPostFetching = false;
      state.searchPostList = payload.data;
      state.searchPostPageData = payload.page ?? noPage;
    },
    handleSearchPostListFailureAction: (state, { payload }: Failed) => emptyPostSearch(state, payload),
    handleSearchPostClearAction: (state) => emptyPostSearch(state, noError),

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
    handleSearchForumListFailureAction: (state, { payload }: Failed) => emptyCafeSearch(state, payload),
    handleSearchForumClearAction: (state) => {
      emptyCafeSearch(state, noError);
      state.searchForumPageData = noPage;
      state.lastCafeSearch = null;
    },

    handleSearchCafePostListLoadAction: (state, _: PayloadAction<CafePostSearch>) => {
      state.isSearchCafePostFetching = true;
      state.searchCafePostList = null;
      state.searchCafePostErrorData = noError;
    },
    handleSearchCafePostListSuccessAction: (state, { payload }: Posts) => {
      state.isSearchCafePostFetching = false;
      state.searchCafePostList = payload.data;
      state.searchCafePostPageData = payload.page ?? noPage;
    },
    handleSearchCafePostListFailureAction: (state, { payload }: Failed) => {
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
    handleForumDetailListSuccessAction: (state, { payload }: Posts) => {
      endCafePostsLoad(state, true);
      state.forumDetailList = payload.data;
      state.forumDetailPageData = payload.page ?? noPage;
    },
    handleForumDetailListFailureAction: (state, { payload }: Failed) => {
      endCafePostsLoad(state, false);
      state.forumDetailList = [];
      state.forumDetailErrorData = payload;
    },

    handleForumDetailInfiniteListLoadAction: (state, _: PayloadAction<Required<CafePostsQuery>>) => {
      state.isForumDetailFetching = true;
      state.isForumDetailInfiniteFetching = true;
      state.forumDetailErrorData = null;
    },
    handleForumDetailInfiniteListSuccessAction: (state, { payload }: Posts) => {
      endCafePostsLoad(state, true);
      state.forumDetailList.push(...payload.data);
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
      // Nobody searches again for it: a post that was opened from a search tells its number of comments.
      .addCase(handleCommunityDetailDataSuccessAction, (state, { payload: { id_contents, reply_cnt } }) => {
        for (const posts of [state.searchPostList, state.searchCafePostList]) {
          const row = posts?.find((post) => post.id_contents === id_contents);
          if (row) row.reply_cnt = reply_cnt ?? row.reply_cnt;
        }
      })
      // The nickname stands on each of the member's posts.
      .addCase(hanldeModifyUserInfoSuccessAction, (state) => {
        state.lastPostChange = {};
      })
      .addCase(postChangeAction, (state, { payload }) => {
        state.lastPostChange = payload;
        /** Tells whether it was among them. */
        const drop = (posts: CommunityPostSummary[] | null) => {
          const place = posts?.findIndex((post) => isSamePost(post, payload.deletedId)) ?? -1;
          return place >= 0 && !!posts!.splice(place, 1);
        };
        drop(state.forumDetailList);
        for (const key of ['searchPost', 'searchCafePost'] as const) {
          const page = state[`${key}PageData`];
          if (drop(state[`${key}List`])) page.contents_total &&= page.contents_total - 1;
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
