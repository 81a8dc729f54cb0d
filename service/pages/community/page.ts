import { renderNotice, renderPhotoInvitation, renderPostRow, renderPostTile } from './rows';
import { TABS, type Tab } from './tabs';
import { createViewerFilter, getReadablePosts, type Post } from '../../community/posts';
import type { ServiceRequest } from '../../http';
import { getMemberToken, type Member } from '../../members';
import { artPictureUrl } from '../../pictures/urls';
import { icon } from '../car/parts';
import { renderDocument } from '../document';
import { markup } from '../markup';

const PAGE_LENGTH = 20;
const HOT_COUNT = 6;

export type Visit = {
  request: ServiceRequest;
  tab: Tab;
  viewer?: Member;
  /** The minimum number of posts. A reload requests as many as the page has shown before. */
  length?: number;
};

const getFeedPosts = ({ request, viewer }: Visit) =>
  getReadablePosts(request).filter(createViewerFilter(viewer));

/**
 * The first posts of the tab, or those that follow the post `after`. Page numbers would not work here: a new post moves all
 * others down, and the next page would begin with a post that is already shown.
 */
export function renderMorePosts(visit: Visit, after?: Pick<Post, 'id' | 'createdAt'>) {
  const { request, tab, length = 0 } = visit;
  const isOlder = ({ id, createdAt }: Post) => {
    if (!after) return true;
    return createdAt === after.createdAt ? id < after.id : createdAt < after.createdAt;
  };
  const remaining = getFeedPosts(visit).filter(tab.includesPost).filter(isOlder);
  const shown = remaining.slice(0, Math.max(length, PAGE_LENGTH));
  return markup`
${shown.map((post) => (tab.isGrid && post.imageUrls.length > 0 ? renderPostTile(post) : renderPostRow(request, post)))}
${
  remaining.length > shown.length
    ? markup`<button class="more" data-after="${shown.at(-1)!.id}">글 더 보기</button>`
    : markup`<p class="end">모든 글을 다 읽었어요</p>`
}`;
}

const renderHotPosts = (hot: Post[]) => markup`
<section class="shelf" aria-label="지금 뜨는 글">
  <header><h2>${icon('flame')}지금 뜨는 글</h2> <button data-tab="hot" aria-label="HOT글 전체보기">전체보기</button></header>
  <div>${hot.map(renderPostTile)}</div>
</section>`;

const renderEmptyTab = ({ request }: Visit) => markup`
<div class="empty"><img src="${artPictureUrl(request, 'review')}" alt=""><p>아직 글이 없어요.</p></div>`;

/** The content below the tabs: the latest notice, HOT posts on the first tab, and the posts of the tab. */
export function renderTabContent(visit: Visit) {
  const { tab, viewer } = visit;
  const all = getFeedPosts(visit);
  const notice = all.find((post) => post.notice && post.cafeId === tab.noticeBoardId);
  const hot = tab === TABS[0] ? all.filter((post) => post.hot && post.imageUrls.length > 0) : [];
  return markup`
${notice && renderNotice(notice)}
${tab.isGrid && viewer && renderPhotoInvitation()}
${hot.length > 0 && renderHotPosts(hot.slice(0, HOT_COUNT))}
${all.some(tab.includesPost) ? markup`<div class="${tab.isGrid ? 'grid' : 'list'}">${renderMorePosts(visit)}</div>` : renderEmptyTab(visit)}`;
}

/** The whole front page. Its tabs appear twice: in the bar at the top, and in a dialog that shows all of them at once. */
export function renderFrontPage(visit: Visit) {
  const { tab: shown, viewer } = visit;
  const tabButton = (tab: Tab) =>
    markup`<button role="tab" data-tab="${tab.key}" aria-selected="${String(tab === shown)}">${tab.label}</button>`;
  return renderDocument(
    {
      title: '커뮤니티',
      styles: ['reset.css', 'community/feed.css', 'community/rows.css'],
      script: 'community/feed.js',
    },
    markup`
<nav>
  <div role="tablist" aria-label="주제">${TABS.map(tabButton)}</div>
  <button id="open-topics" aria-label="주제 모두 보기">${icon('chevron-down')}</button>
</nav>
<dialog aria-label="전체 주제">
  <header><h2>전체 주제</h2> <button data-close aria-label="닫기">${icon('chevron-up')}</button></header>
  <div role="tablist">${TABS.map(tabButton)}</div>
</dialog>
<main role="tabpanel" data-shown="${shown.key}" data-token="${viewer && getMemberToken(viewer, visit.request)}">${renderTabContent(visit)}</main>`,
  );
}
