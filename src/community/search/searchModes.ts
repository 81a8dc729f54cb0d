import { airbridgeEvent } from '@/core/analytics/eventLog';
import { SEARCH_MODE, type SearchMode } from '@/posts/searchMode';

type Mode = { placeholder: string; eventPrefix: string; screen: string };

export const SEARCH_MODES: Record<SearchMode, Mode> = {
  [SEARCH_MODE.COMMUNITY_CONTENT_LIST]: {
    placeholder: '커뮤니티 내 게시글 검색',
    eventPrefix: 'community_srch',
    screen: 'comm_srch',
  },
  [SEARCH_MODE.CAFE_CONTENT_LIST]: {
    placeholder: '카페 내 게시글 검색',
    eventPrefix: 'cafe_detail_srch',
    screen: 'cafe',
  },
  [SEARCH_MODE.CAFE_LIST]: { placeholder: '카페 검색', eventPrefix: 'cafe_srch', screen: 'cafe_srch' },
};

/** Returns a valid mode. If a hosted page has passed a wrong one, the search finds posts of the whole community. */
export const toSearchMode = (mode: unknown): SearchMode =>
  Object.values(SEARCH_MODE).find((known) => known === Number(mode)) ?? SEARCH_MODE.COMMUNITY_CONTENT_LIST;

type Click = 'click' | `${'clear' | 'recent' | 'filter' | 'rslt' | 'detail' | 'pagination'}_click`;

/** Creates an analytics event whose name begins with the prefix of the mode, such as "community_srch_recent_click". */
export function createSearchEvent(mode: SearchMode, click: Click, action: string) {
  const { eventPrefix, screen } = SEARCH_MODES[mode];
  return airbridgeEvent(`${eventPrefix}_${click}`, { action, screen });
}
