import type { PayloadAction } from '@reduxjs/toolkit';
import { call, race, take, takeEvery, takeLatest } from 'redux-saga/effects';

import { load, loadLatestShown } from '@/core/state/load';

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
  yield loadLatestShown(actions.handleSearchPostListLoadAction, searchCommunity, [
    actions.handleSearchPostListSuccessAction,
    actions.handleSearchPostListFailureAction,
  ]);
  yield loadLatestShown(actions.handleSearchForumListLoadAction, searchForum, [
    actions.handleSearchForumListSuccessAction,
    actions.handleSearchForumListFailureAction,
  ]);
  yield loadLatestShown(actions.handleSearchCafePostListLoadAction, searchCafePost, [
    actions.handleSearchCafePostListSuccessAction,
    actions.handleSearchCafePostListFailureAction,
  ]);
  yield loadLatestShown(actions.handleForumDetailListLoadAction, fetchForumDetailList, [
    actions.handleForumDetailListSuccessAction,
    actions.handleForumDetailListFailureAction,
  ]);
  yield takeLatest(actions.handleForumDetailInfiniteListLoadAction, loadMoreCafePosts);
  yield takeEvery(postChangeAction, refreshPostLists);
}
