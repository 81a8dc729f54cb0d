import { useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  StyleSheet,
  View,
  type FlatList,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';

import { openLogin } from '@/core/navigation/navigation';
import { openEditor } from '@/core/navigation/openEditor';
import { CAFE_DETAIL, COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { FORUM_STATUS } from '@/posts/forums';
import { FloatingWriteButton } from '@/posts/lists/FloatingWriteButton';
import type { CommunityPostSummary } from '@/posts/types';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { useScrollDirection } from '@/ui/scroll/scrollHooks';

import { CafeDetailHeader } from './CafeDetailHeader';
import { CafePostList } from './CafePostList';
import { useLoadCafe } from './useLoadCafe';
import { createCafeClickEvents, SCROLL_TO_TOP_EVENTS } from '../cafeEvents';
import { getIsWritableForum, parseForumId } from '../cafeRules';
import { reloadCafe } from '../reloadCafe';

/** After the user has scrolled this many points, the name above the posts is out of sight, and the header shows it. */
const TITLE_OFFSET = 40;

/** The page of a cafe: its description and its posts. Members can open the post editor from here. */
export default function CafeDetailScreen() {
  const forumId = parseForumId(useRouteParams<'CafeDetail'>().forumId);
  const cafe = useLoadCafe(forumId);
  const isLoggedIn = useIsLoggedIn();
  const myUserId = useAppSelector(({ auth }) => auth.userId);
  const list = useRef<FlatList<CommunityPostSummary>>(null);
  const { direction, isTitleShown, onScroll } = useScrollDirectionAndTitle();

  const isWritable =
    cafe.forum_state !== FORUM_STATUS.INACTIVE_COMPLETE &&
    getIsWritableForum({
      forumType: cafe.forum_type,
      enableUser: cafe.enable_user,
      ownerUserId: cafe.id_user,
      staffUserIdList: cafe.forum_admin_id_users,
      myUserId,
    });

  function openPostEditor(): void {
    if (isLoggedIn) openEditor(COMMUNITY_WRITE, { forumId, from: 'forum', refreshPage: CAFE_DETAIL });
    else openLogin({ from: 'forum' });
  }

  return (
    <View style={styles.screen}>
      <CafeDetailHeader isHeaderTitle={isTitleShown} item={cafe} forumId={forumId} />
      {forumId === undefined ? (
        <LoadFailure text="카페를 찾을 수 없습니다." />
      ) : (
        <CafePostList
          ref={list}
          forumId={forumId}
          onScroll={onScroll}
          onDataInit={() => reloadCafe(forumId)}
        />
      )}
      {isWritable && (
        <FloatingWriteButton
          direction={direction}
          writesEvents={createCafeClickEvents('cafe_write_click', '카페 글작성 버튼')}
          scrollEvents={SCROLL_TO_TOP_EVENTS}
          onPressWriteButton={openPostEditor}
          onPressScrollTop={() => list.current?.scrollToOffset({ offset: 0, animated: true })}
        />
      )}
    </View>
  );
}

/** Follows the scrolling of the list. The header shows the name of the cafe while the list is not at its top. */
function useScrollDirectionAndTitle() {
  const scroll = useScrollDirection();
  const [isTitleShown, setIsTitleShown] = useState(false);
  const isListShown = useAppSelector(({ newCommunity }) => newCommunity.isForumDetailFetched);

  const resetToTop = useEffectEvent(() => {
    scroll.reset();
    setIsTitleShown(false);
  });
  // While the posts of another page load, a placeholder replaces the list. The new list starts at its top, but
  // sends no scroll event. So reset the values when the old list disappears.
  useEffect(() => {
    if (!isListShown) return undefined;
    return () => resetToTop();
  }, [isListShown]);

  function onScroll(event: NativeSyntheticEvent<NativeScrollEvent>): void {
    scroll.onScroll(event);
    setIsTitleShown(event.nativeEvent.contentOffset.y > TITLE_OFFSET);
  }

  return { direction: scroll.direction, isTitleShown, onScroll };
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
