import type { PayloadAction } from '@reduxjs/toolkit';
import { call, race, take, takeEvery, takeLatest } from 'redux-saga/effects';

import type { FailedReply } from '@/core/api/requestFailure';
import { load } from '@/core/state/load';

import { newCommunitySlice } from './communitySearchSlice';
import { postChangeAction, refreshPostLists } from './postChange';
import {
  fetchForumDetailList,
  pagedBodyOf,
  searchCafePost,
  searchCommunity,
  searchForum,
  type CafePostsQuery,
} from './postListApi';
import type { CommunityPostSummary, PagedReply } from './types';

const { actions } = newCommunitySlice;

const paged =
  <Query, Item>(request: (query: Query) => Promise<{ data: PagedReply<Item> } | FailedReply>) =>
  async (query: Query) =>
    pagedBodyOf(await request(query));

function* loadMoreCafePosts(action: PayloadAction<Required<CafePostsQuery>>) {
  const append = (body: PagedReply<CommunityPostSummary>) =>
    body.page && body.page.total < action.payload.page
      ? actions.handleForumDetailInfiniteListFailureAction('Exceeded Requests')
      : actions.handleForumDetailInfiniteListSuccessAction(body);
  const loadPage = load(
    paged(fetchForumDetailList),
    append,
    actions.handleForumDetailInfiniteListFailureAction,
  );
  // A page that is under way does not belong behind a list that has started anew.
  yield race([
    call(loadPage, action),
    take([actions.handleForumDetailListLoadAction, actions.handleForumDetailListClearAction]),
  ]);
}

export function* communitySearchSaga() {
  yield takeLatest(
    actions.handleSearchPostListLoadAction,
    load(
      paged(searchCommunity),
      actions.handleSearchPostListSuccessAction,
      actions.handleSearchPostListFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleSearchForumListLoadAction,
    load(
      paged(searchForum),
      actions.handleSearchForumListSuccessAction,
      actions.handleSearchForumListFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleSearchCafePostListLoadAction,
    load(
      paged(searchCafePost),
      actions.handleSearchCafePostListSuccessAction,
      actions.handleSearchCafePostListFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleForumDetailListLoadAction,
    load(
      paged(fetchForumDetailList),
      actions.handleForumDetailListSuccessAction,
      actions.handleForumDetailListFailureAction,
    ),
  );
  yield takeLatest(actions.handleForumDetailInfiniteListLoadAction, loadMoreCafePosts);
  yield takeEvery(postChangeAction, refreshPostLists);
}
