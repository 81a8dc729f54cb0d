import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { CafeRow } from '@/cafe/rows/CafeRow';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { navigate, pushOnce } from '@/core/navigation/navigation';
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
import { sendEvents } from '@/ui/buttons/EventButton';

import { CommunitySearchBar } from './CommunitySearchBar';
import { PagedCommunityList } from './PagedCommunityList';
import { createSearchEvent, toSearchMode } from './searchModes';
import { SearchResultFilterRow } from './SearchResultFilterRow';

const NOTHING_FOUND = '검색 결과가 없습니다';

const createPageEvent = (mode: SearchMode) => (page: number) =>
  createSearchEvent(mode, 'pagination_click', `페이지네이션 ${page}`);

/** Searches the community's posts, the posts of one cafe, or the cafes. */
export default function CommunitySearchScreen() {
  const { mode, id_forum } = useRouteParams<'CommunitySearch'>();
  // Navigating here while the screen is open only changes its parameters. That is a search of its own.
  return <Search key={`${mode} ${id_forum}`} mode={toSearchMode(mode)} />;
}

function Search({ mode }: { mode: SearchMode }) {
  const dispatch = useAppDispatch();
  const [text, setText] = useState('');
  // The same word sent again is another search.
  const [{ keyword, number }, setSearch] = useState({ keyword: '', number: 0 });
  const [basis, setBasis] = useState<PostSearchType>('contents');
  const isInCafe = mode === SEARCH_MODE.CAFE_CONTENT_LIST;
  // The search in a cafe has results of its own: it may cover the search that has found the cafe.
  const ownsResults = useOwnsSharedState(isInCafe ? 'cafeSearch' : 'communitySearch');

  useEffect(() => sendLogEvent({ braze: 'view_community_search' }), []);
  useEffect(() => {
    if (!ownsResults || isInCafe) return undefined;
    return () => {
      dispatch(handleSearchPostClearAction());
      dispatch(handleSearchForumClearAction());
    };
  }, [dispatch, ownsResults, isInCafe]);

  return (
    <View style={styles.screen}>
      <CommunitySearchBar
        mode={mode}
        value={text}
        onChangeText={setText}
        onSubmit={(word) => setSearch({ keyword: word, number: number + 1 })}
      />
      {ownsResults &&
        !!keyword &&
        !!text &&
        (mode === SEARCH_MODE.CAFE_LIST ? (
          <FoundCafes key={number} keyword={keyword} />
        ) : (
          <FoundPosts key={number} mode={mode} keyword={keyword} basis={basis} onChangeBasis={setBasis} />
        ))}
    </View>
  );
}

/** The found posts without those that the viewer has blocked. On the pages that were seen these don't count either. */
function useUnblockedPosts(stateKey: 'searchPost' | 'searchCafePost', basis: PostSearchType) {
  const found = useAppSelector(({ newCommunity }) => newCommunity[`${stateKey}List`]);
  const { current = 1, contents_total: total } = useAppSelector(
    ({ newCommunity }) => newCommunity[`${stateKey}PageData`],
  );
  const { filteredPostList: posts } = useBlockedPostFilterByPage(true, found, found);
  // The posts of the search before are held until its load begins.
  const [seen, setSeen] = useState({ basis, before: found, blocked: [] as number[] });
  if (seen.basis !== basis) setSeen({ basis, before: found, blocked: [] });
  else if (found && posts && found !== seen.before) {
    const count = found.length - posts.length;
    if (seen.blocked[current] !== count)
      setSeen({ ...seen, blocked: Object.assign([...seen.blocked], { [current]: count }) });
  }
  // Before its first answer the total is that of the search before.
  const hasCome = seen.blocked.length > 0;
  return {
    posts,
    total: hasCome ? total && seen.blocked.reduce((left, count = 0) => left - count, total) : undefined,
  };
}

type PostsProps = {
  mode: SearchMode;
  keyword: string;
  basis: PostSearchType;
  onChangeBasis: (basis: PostSearchType) => void;
};

function FoundPosts({ mode, keyword, basis, onChangeBasis }: PostsProps) {
  const { id_forum, types } = useRouteParams<'CommunitySearch'>();
  const isInCafe = mode === SEARCH_MODE.CAFE_CONTENT_LIST;
  const stateKey = isInCafe ? 'searchCafePost' : 'searchPost';
  const { posts, total } = useUnblockedPosts(stateKey, basis);
  return (
    <>
      <SearchResultFilterRow mode={mode} totalCount={total} filter={basis} onChangeFilter={onChangeBasis} />
      <PagedCommunityList
        key={basis}
        stateKey={stateKey}
        rows={posts}
        payload={{ search_keyword: keyword, search_type: basis, types, ...(isInCafe && { id_forum }) }}
        hasDivider
        emptyMessage={NOTHING_FOUND}
        pageEvent={createPageEvent(mode)}
        renderItem={(item) => (
          <PostListRow
            item={item}
            listClickEvents={[createSearchEvent(mode, 'rslt_click', '검색 게시글 클릭')]}
            onPressItem={() =>
              pushOnce(COMMUNITY_DETAIL, {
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
