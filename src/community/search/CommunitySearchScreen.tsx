import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { CafeRow } from '@/cafe/rows/CafeRow';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { navigate, pushUnlessFocused } from '@/core/navigation/navigation';
import { CAFE, CAFE_DETAIL, COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { useOwnsSharedState } from '@/core/navigation/useOwnsSharedState';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { handleSearchForumClearAction, handleSearchPostClearAction } from '@/posts/communitySearchSlice';
import { PostListRow } from '@/posts/lists/PostListRow';
import { useBlockedPostFilterByPage } from '@/posts/lists/useBlockedPostFilter';
import type { PostSearchType } from '@/posts/postListApi';
import { SEARCH_MODE, type SearchMode } from '@/posts/searchMode';
import type { CommunityPostSummary } from '@/posts/types';
import { sendEvents } from '@/ui/buttons/EventButton';

import { CommunitySearchBar } from './CommunitySearchBar';
import { PagedCommunityList } from './PagedCommunityList';
import { createSearchEvent, toSearchMode } from './searchModes';
import { SearchResultFilterRow } from './SearchResultFilterRow';

const NOTHING_FOUND = '검색 결과가 없습니다';

const createPageEvent = (mode: SearchMode) => (page: number) =>
  createSearchEvent(mode, 'pagination_click', `페이지네이션 ${page}`);

/** Searches for posts, for posts of one cafe, or for cafes. The route parameter `mode` says which. */
export default function CommunitySearchScreen() {
  const { mode, id_forum } = useRouteParams<'CommunitySearch'>();
  // If a link opens another search on the open screen, the new `key` resets the screen's state.
  return <Search key={`${mode} ${id_forum}`} mode={toSearchMode(mode)} />;
}

/** The search bar, and below it the results. */
function Search({ mode }: { mode: SearchMode }) {
  const dispatch = useAppDispatch();
  const [text, setText] = useState('');
  // Each search has a new `number`. So the list also reloads if the user searches for the same keyword again.
  const [{ keyword, number }, setSearch] = useState({ keyword: '', number: 0 });
  const [searchType, setSearchType] = useState<PostSearchType>('contents');
  const isInCafe = mode === SEARCH_MODE.CAFE_CONTENT_LIST;
  // The store has room for the results of one search. If two searches are open, it has those of the one that was
  // focused last. A search inside a cafe is stored separately, because the search for cafes is often open below
  // it.
  const wasFocusedLast = useOwnsSharedState(isInCafe ? 'cafeSearch' : 'communitySearch');

  useEffect(() => sendLogEvent({ braze: 'view_community_search' }), []);
  useEffect(() => {
    if (!wasFocusedLast || isInCafe) return undefined;
    return () => {
      dispatch(handleSearchPostClearAction());
      dispatch(handleSearchForumClearAction());
    };
  }, [dispatch, wasFocusedLast, isInCafe]);

  const showsResults = wasFocusedLast && !!keyword && !!text;
  return (
    <View style={styles.screen}>
      <CommunitySearchBar
        mode={mode}
        value={text}
        onChangeText={setText}
        onSubmit={(newKeyword) => setSearch({ keyword: newKeyword, number: number + 1 })}
      />
      {showsResults && mode === SEARCH_MODE.CAFE_LIST && <FoundCafes key={number} keyword={keyword} />}
      {showsResults && mode !== SEARCH_MODE.CAFE_LIST && (
        <FoundPosts
          key={number}
          mode={mode}
          keyword={keyword}
          searchType={searchType}
          onChangeSearchType={setSearchType}
        />
      )}
    </View>
  );
}

/**
 * Returns how many blocked posts each page of the search has. For example, `[, 2, 0]` means two on page 1 and none on
 * page 2. Pages that the user has not opened are missing.
 */
function useBlockedCountPerPage(
  searchType: PostSearchType,
  page: number,
  foundPosts: CommunityPostSummary[] | null | undefined,
  unblockedPosts: CommunityPostSummary[] | undefined,
): readonly number[] {
  // `previousPosts` are the posts that are in the store when a search begins. They belong to the search before.
  const newSearch = { searchType, previousPosts: foundPosts, blockedCounts: [] as number[] };
  const [search, setSearch] = useState(newSearch);
  const { blockedCounts } = search;

  const hasSearchTypeChanged = search.searchType !== searchType;
  if (hasSearchTypeChanged) {
    setSearch(newSearch);
    return blockedCounts;
  }
  const areOfPreviousSearch = foundPosts === search.previousPosts;
  if (!foundPosts || !unblockedPosts || areOfPreviousSearch) return blockedCounts;

  const blockedCount = foundPosts.length - unblockedPosts.length;
  if (blockedCounts[page] !== blockedCount) {
    const newCounts = [...blockedCounts];
    newCounts[page] = blockedCount;
    setSearch({ ...search, blockedCounts: newCounts });
  }
  return blockedCounts;
}

/** Returns the found posts of the current page, and how many posts were found in all. Both leave out blocked posts. */
function useSearchResultsWithoutBlockedPosts(
  stateKey: 'searchPost' | 'searchCafePost',
  searchType: PostSearchType,
) {
  const foundPosts = useAppSelector(({ newCommunity }) => newCommunity[`${stateKey}List`]);
  const { current: page = 1, contents_total: total } = useAppSelector(
    ({ newCommunity }) => newCommunity[`${stateKey}PageData`],
  );
  // The third argument says when to read the user's block list again: whenever another page of posts has loaded.
  const { filteredPostList: posts } = useBlockedPostFilterByPage(true, foundPosts, foundPosts);
  const blockedCounts = useBlockedCountPerPage(searchType, page, foundPosts, posts);

  // Until the first page is loaded, the store has the total of the previous search.
  const hasLoadedPage = blockedCounts.length > 0;
  if (!hasLoadedPage) return { posts, total: undefined };
  // The server's total includes blocked posts. Subtract the blocked posts on the pages that the user has opened. Those
  // on the other pages are unknown.
  const blockedTotal = blockedCounts.reduce((sum, count = 0) => sum + count, 0);
  return { posts, total: total && total - blockedTotal };
}

type PostsProps = {
  mode: SearchMode;
  keyword: string;
  searchType: PostSearchType;
  onChangeSearchType: (searchType: PostSearchType) => void;
};

/** The found posts of the current page, with the number of all found posts above them. */
function FoundPosts({ mode, keyword, searchType, onChangeSearchType }: PostsProps) {
  const { id_forum, types } = useRouteParams<'CommunitySearch'>();
  const isInCafe = mode === SEARCH_MODE.CAFE_CONTENT_LIST;
  const stateKey = isInCafe ? 'searchCafePost' : 'searchPost';
  const { posts, total } = useSearchResultsWithoutBlockedPosts(stateKey, searchType);
  return (
    <>
      <SearchResultFilterRow
        mode={mode}
        totalCount={total}
        filter={searchType}
        onChangeFilter={onChangeSearchType}
      />
      <PagedCommunityList
        key={searchType}
        stateKey={stateKey}
        rows={posts}
        payload={{ search_keyword: keyword, search_type: searchType, types, ...(isInCafe && { id_forum }) }}
        hasDivider
        emptyMessage={NOTHING_FOUND}
        pageEvent={createPageEvent(mode)}
        renderItem={(item) => (
          <PostListRow
            item={item}
            listClickEvents={[createSearchEvent(mode, 'rslt_click', '검색 게시글 클릭')]}
            onPressItem={() =>
              pushUnlessFocused(COMMUNITY_DETAIL, {
                type: item.type,
                contentId: item.id_contents,
                from: 'topic_search',
              })
            }
          />
        )}
      />
    </>
  );
}

function openCafe({ id }: { id: number }): void {
  navigate(CAFE, { screen: CAFE_DETAIL, params: { forumId: id, from: 'forum_search' } });
  sendEvents([createSearchEvent(SEARCH_MODE.CAFE_LIST, 'detail_click', '카페 상세 클릭')]);
}

const FoundCafes = ({ keyword }: { keyword: string }) => (
  <PagedCommunityList
    stateKey="searchForum"
    rows={useAppSelector(({ newCommunity }) => newCommunity.searchForumList)}
    payload={{ search_keyword: keyword }}
    emptyMessage={NOTHING_FOUND}
    pageEvent={createPageEvent(SEARCH_MODE.CAFE_LIST)}
    renderItem={(item) => <CafeRow item={item} from="cafe_srch" onPressItem={openCafe} />}
  />
);

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
