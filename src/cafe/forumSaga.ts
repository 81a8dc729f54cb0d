import { call, put, race, select, take, takeLatest } from 'redux-saga/effects';

import { loadLatestShown } from '@/core/state/load';
import type { RootState } from '@/core/state/store';
import {
  handleForumDetailInfiniteListLoadAction,
  handleForumDetailListClearAction,
  handleForumDetailListLoadAction,
  handleForumDetailListSuccessAction,
} from '@/posts/communitySearchSlice';
import { postChangeAction } from '@/posts/postChange';
import { fetchForumDetailList, fetchNotice } from '@/posts/postListApi';
import type { CommunityPageInfo, CommunityPostSummary, PagedReply, PostId } from '@/posts/types';

import { fetchCafe } from './forumApi';
import { forumSlice } from './forumSlice';

const { actions } = forumSlice;

const fetchLatestNotice = async (forum_id: PostId) => (await fetchNotice({ forum_id })).data[0];

const POSTS_PER_PAGE = 30;

type HeldPosts = { forumDetailList: unknown[]; forumDetailPageData: Partial<CommunityPageInfo> };

/** The page that is held, or all those of an endless list. */
async function refetchPosts(id_forum: PostId, held: HeldPosts): Promise<PagedReply<CommunityPostSummary>> {
  const { current = 1 } = held.forumDetailPageData;
  const count = Math.max(1, Math.ceil(held.forumDetailList.length / POSTS_PER_PAGE));
  const bodies = await Promise.all(
    Array.from({ length: count }, (_, index) =>
      fetchForumDetailList({ id_forum, page: current - count + 1 + index }),
    ),
  );
  const page = bodies.at(-1)?.page;
  // The last page goes with its only post.
  if (page?.total && page.total < current)
    return refetchPosts(id_forum, { forumDetailList: [], forumDetailPageData: { current: page.total } });
  return { page, data: bodies.flatMap(({ data }) => data) };
}

/** The open cafe stands beneath the post or the editor. It follows in place, without giving way to a load. */
function* refreshOpenCafe() {
  const { forum, newCommunity }: RootState = yield select((state: RootState) => state);
  const { id } = forum.forumInfoData;
  if (!id || !newCommunity.isForumDetailFetched) return;
  const refetch = () => Promise.all([fetchCafe(id), fetchLatestNotice(id), refetchPosts(id, newCommunity)]);
  try {
    const [cafe, notice, posts] = (yield call(refetch)) as Awaited<ReturnType<typeof refetch>>;
    yield put(actions.handleForumInfoDataSuccessAction(cafe));
    yield put(actions.handleForumNoticeDataSuccessAction(notice));
    yield put(handleForumDetailListSuccessAction(posts));
  } catch {
    // Nobody has asked for it: what the page shows stays there until its next load.
  }
}

/** A load that begins meanwhile brings the same, or another page or cafe. */
function* followPostChange() {
  yield race([
    call(refreshOpenCafe),
    take([
      handleForumDetailListLoadAction,
      handleForumDetailInfiniteListLoadAction,
      handleForumDetailListClearAction,
    ]),
  ]);
}

export function* forumSaga() {
  yield takeLatest(postChangeAction, followPostChange);
  yield loadLatestShown(actions.handleForumInfoDataLoadAction, fetchCafe, [
    actions.handleForumInfoDataSuccessAction,
    actions.handleForumInfoDataFailureAction,
  ]);
  yield loadLatestShown(actions.handleForumNoticeDataLoadAction, fetchLatestNotice, [
    actions.handleForumNoticeDataSuccessAction,
    actions.handleForumNoticeDataFailureAction,
  ]);
}
