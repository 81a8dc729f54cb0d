import type { PayloadAction } from '@reduxjs/toolkit';
import { call, race, take, takeEvery, takeLatest } from 'redux-saga/effects';

import { load, loadShown } from '@/core/state/load';

import { newCommunitySlice } from './communitySearchSlice';
import { postChangeAction, refreshPostLists } from './postChange';
import {
  fetchForumDetailList,
  searchCafePost,
  searchCommunity,
  searchForum,
  type CafePostsQuery,
} from './postListApi';
import type { CommunityPostSummary, PagedReply } from './types';

const { actions } = newCommunitySlice;

function* loadMoreCafePosts(action: PayloadAction<Required<CafePostsQuery>>) {
  const append = (body: PagedReply<CommunityPostSummary>) =>
    body.page && body.page.total < action.payload.page
      ? actions.handleForumDetailInfiniteListFailureAction('Exceeded Requests')
      : actions.handleForumDetailInfiniteListSuccessAction(body);
  const loadPage = load(fetchForumDetailList, append, actions.handleForumDetailInfiniteListFailureAction);
  // A page that is under way does not belong behind a list that has started anew.
  yield race([
    call(loadPage, action),
    take([actions.handleForumDetailListLoadAction, actions.handleForumDetailListClearAction]),
  ]);
}

export function* communitySearchSaga() {
  yield takeLatest(
    actions.handleSearchPostListLoadAction,
    loadShown(
      searchCommunity,
      actions.handleSearchPostListSuccessAction,
      actions.handleSearchPostListFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleSearchForumListLoadAction,
    loadShown(
      searchForum,
      actions.handleSearchForumListSuccessAction,
      actions.handleSearchForumListFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleSearchCafePostListLoadAction,
    loadShown(
      searchCafePost,
      actions.handleSearchCafePostListSuccessAction,
      actions.handleSearchCafePostListFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleForumDetailListLoadAction,
    loadShown(
      fetchForumDetailList,
      actions.handleForumDetailListSuccessAction,
      actions.handleForumDetailListFailureAction,
    ),
  );
  yield takeLatest(actions.handleForumDetailInfiniteListLoadAction, loadMoreCafePosts);
  yield takeEvery(postChangeAction, refreshPostLists);
}
