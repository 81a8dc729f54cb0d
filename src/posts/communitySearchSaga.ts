import type { PayloadAction } from '@reduxjs/toolkit';
import { call, race, take, takeEvery, takeLatest } from 'redux-saga/effects';

import { isWeb } from '@/core/config/platformFlags';
import { createLoadSaga, takeLatestAndLoad } from '@/core/state/load';
import { getStore } from '@/core/state/store';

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

/**
 * Fetches a page of a cafe's posts. On phones, the list is endless: the user may already have scrolled to later pages.
 * Then fetches these pages too, so that a refresh doesn't make the list shorter.
 */
export async function fetchCafePosts({
  id_forum,
  page = 1,
}: CafePostsQuery): Promise<PagedReply<CommunityPostSummary>> {
  let reply = await fetchForumDetailList({ id_forum, page });
  const { data } = reply;
  const total = reply.page?.total ?? page;
  // The requested page no longer exists. Fetch the last one instead.
  if (page > 1 && total < page) return fetchCafePosts({ id_forum, page: Math.max(total, 1) });
  // In browsers, the list is not endless, but shows one page at a time.
  if (isWeb) return reply;

  // Reads the store each time, because the user may scroll to further pages during the refresh.
  const isPageShown = (pageNum: number) => {
    const { isForumDetailFetched, forumDetailPageData } = getStore().getState().newCommunity;
    return isForumDetailFetched && pageNum <= (forumDetailPageData.current ?? 1);
  };
  for (let next = page + 1; isPageShown(next) && next <= (reply.page?.total ?? 0); next += 1) {
    reply = await fetchForumDetailList({ id_forum, page: next });
    data.push(...reply.data);
  }
  return { ...reply, data };
}

/** Loads the next page of the endless list, and appends its posts. */
function* loadMoreCafePosts(action: PayloadAction<Required<CafePostsQuery>>) {
  /** Creates the success action, or the failure action if the requested page doesn't exist. */
  const createResultAction = (reply: PagedReply<CommunityPostSummary>) => {
    const { page } = action.payload;
    const isBeyondLastPage = (reply.page?.total ?? page) < page;
    return isBeyondLastPage
      ? actions.handleForumDetailInfiniteListFailureAction('Exceeded Requests')
      : actions.handleForumDetailInfiniteListSuccessAction(reply);
  };
  const loadPage = createLoadSaga(
    fetchForumDetailList,
    createResultAction,
    actions.handleForumDetailInfiniteListFailureAction,
  );
  // If the list is reloaded or cleared during the request, the page no longer fits. `race` then cancels `loadPage`.
  yield race([
    call(loadPage, action),
    take([actions.handleForumDetailListLoadAction, actions.handleForumDetailListClearAction]),
  ]);
}

export function* communitySearchSaga() {
  yield takeLatestAndLoad(actions.handleSearchPostListLoadAction, searchCommunity, [
    actions.handleSearchPostListSuccessAction,
    actions.handleSearchPostListFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handleSearchForumListLoadAction, searchForum, [
    actions.handleSearchForumListSuccessAction,
    actions.handleSearchForumListFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handleSearchCafePostListLoadAction, searchCafePost, [
    actions.handleSearchCafePostListSuccessAction,
    actions.handleSearchCafePostListFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handleForumDetailListLoadAction, fetchCafePosts, [
    actions.handleForumDetailListSuccessAction,
    actions.handleForumDetailListFailureAction,
  ]);
  yield takeLatest(actions.handleForumDetailInfiniteListLoadAction, loadMoreCafePosts);
  yield takeEvery(postChangeAction, refreshPostLists);
}
