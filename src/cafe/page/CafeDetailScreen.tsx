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
import { useOpenCafe } from './useOpenCafe';
import { cafeClick, TO_TOP_CLICK } from '../cafeEvents';
import { getIsWritableForum, toForumId } from '../cafeRules';
import { reloadCafe } from '../reloadCafe';

/** From this offset on the bar takes over the cafe's name. */
const TITLE_OFFSET = 40;

export default function CafeDetailScreen() {
  const forumId = toForumId(useRouteParams<'CafeDetail'>().forumId);
  const cafe = useOpenCafe(forumId);
  const isLoggedIn = useIsLoggedIn();
  const myUserId = useAppSelector(({ auth }) => auth.userId);
  const list = useRef<FlatList<CommunityPostSummary>>(null);
  const { direction, isTitleShown, onScroll } = usePageScroll();

  const isWritable =
    cafe.forum_state !== FORUM_STATUS.INACTIVE_COMPLETE &&
    getIsWritableForum({
      forumType: cafe.forum_type,
      enableUser: cafe.enable_user,
      ownerUserId: cafe.id_user,
      staffUserIdList: cafe.forum_admin_id_users,
      myUserId,
    });

  function write(): void {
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
          writesEvents={cafeClick('cafe_write_click', '카페 글작성 버튼')}
          scrollEvents={TO_TOP_CLICK}
          onPressWriteButton={write}
          onPressScrollTop={() => list.current?.scrollToOffset({ offset: 0, animated: true })}
        />
      )}
    </View>
  );
}

function usePageScroll() {
  const scroll = useScrollDirection();
  const [isTitleShown, setIsTitleShown] = useState(false);
  const hasPosts = useAppSelector(({ newCommunity }) => newCommunity.isForumDetailFetched);

  // Each load of the posts starts the list at its top again, and no scroll event tells of that.
  const backToTop = useEffectEvent(() => {
    scroll.reset();
    setIsTitleShown(false);
  });
  useEffect(() => (hasPosts ? () => backToTop() : undefined), [hasPosts]);

  function onScroll(event: NativeSyntheticEvent<NativeScrollEvent>): void {
    scroll.onScroll(event);
    setIsTitleShown(event.nativeEvent.contentOffset.y > TITLE_OFFSET);
  }

  return { direction: scroll.direction, isTitleShown, onScroll };
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
