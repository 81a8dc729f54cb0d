import type { PayloadAction } from '@reduxjs/toolkit';
import { call, race, take, takeEvery, takeLatest } from 'redux-saga/effects';

import { isWeb } from '@/core/config/platformFlags';
import { load, loadLatest } from '@/core/state/load';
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
 * The page, or the last one where that has gone with its posts. An endless list that is shown is loaded anew as far as
 * its reader has come, also when he reads on meanwhile.
 */
export async function fetchCafePosts({
  id_forum,
  page = 1,
}: CafePostsQuery): Promise<PagedReply<CommunityPostSummary>> {
  let reply = await fetchForumDetailList({ id_forum, page });
  const { data } = reply;
  const total = reply.page?.total ?? page;
  if (page > 1 && total < page) return fetchCafePosts({ id_forum, page: Math.max(total, 1) });
  // Browsers have no endless list.
  if (isWeb) return reply;

  const isRead = (next: number) => {
    const { isForumDetailFetched, forumDetailPageData } = getStore().getState().newCommunity;
    return isForumDetailFetched && next <= (forumDetailPageData.current ?? 1);
  };
  for (let next = page + 1; isRead(next) && next <= (reply.page?.total ?? 0); next += 1) {
    reply = await fetchForumDetailList({ id_forum, page: next });
    data.push(...reply.data);
  }
  return { ...reply, data };
}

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
  yield loadLatest(actions.handleSearchPostListLoadAction, searchCommunity, [
    actions.handleSearchPostListSuccessAction,
    actions.handleSearchPostListFailureAction,
  ]);
  yield loadLatest(actions.handleSearchForumListLoadAction, searchForum, [
    actions.handleSearchForumListSuccessAction,
    actions.handleSearchForumListFailureAction,
  ]);
  yield loadLatest(actions.handleSearchCafePostListLoadAction, searchCafePost, [
    actions.handleSearchCafePostListSuccessAction,
    actions.handleSearchCafePostListFailureAction,
  ]);
  yield loadLatest(actions.handleForumDetailListLoadAction, fetchCafePosts, [
    actions.handleForumDetailListSuccessAction,
    actions.handleForumDetailListFailureAction,
  ]);
  yield takeLatest(actions.handleForumDetailInfiniteListLoadAction, loadMoreCafePosts);
  yield takeEvery(postChangeAction, refreshPostLists);
}
