import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type LayoutChangeEvent, type ScrollViewInstance } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { PullToRefresh } from '@/ui/scroll/PullToRefresh';
import { ScrollToTopScrollView } from '@/ui/scroll/ScrollToTopScrollView';
import { TopTabView } from '@/ui/tabs/TopTabView';
import { useTabIndex } from '@/ui/tabs/useTabIndex';

import { logNotificationClick } from './myPageEvents';
import { MyPageIconRow } from './MyPageIconRow';
import { MyPageProfileHeader } from './MyPageProfileHeader';
import {
  useFetchBuyRequestCount,
  useFetchCommunityNotification,
  useFetchMyData,
  useFetchSystemNotification,
} from './myPageQueries';
import { CommunityNotificationTab } from './notifications/CommunityNotificationTab';
import { NewsNotificationTab } from './notifications/NewsNotificationTab';

/**
 * The height of the tab view: 40 points for the tab bar, and one for the empty pages below it. Without that point, the
 * line that marks the selected tab would not move.
 */
const TABS_HEIGHT = 41;

/** The tabs from left to right. `List` shows the notifications of a tab. */
const MY_PAGE_ROUTES = [
  { key: '#커뮤니티 알림', title: '커뮤니티 알림', List: CommunityNotificationTab },
  { key: '#소식 & 공지', title: '소식 & 공지', List: NewsNotificationTab },
] as const;

/** Creates a handler for `onLayout`. It ignores the height 0, which browsers report while this screen is covered. */
const createHeightHandler =
  (setHeight: (height: number) => void) =>
  ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    if (layout.height > 0) setHeight(layout.height);
  };

/** An empty page of the tab view. The notifications are below the tab view, to scroll with the whole screen. */
const DummyView = () => <View />;

export function LoggedInMyPage() {
  const navigation = useScreenNavigation<'MyPage'>();
  const [index, setIndex] = useTabIndex(useRouteParams<'MyPage'>().tabIndex, MY_PAGE_ROUTES.length);
  const page = useRef<ScrollViewInstance>(null);
  const [pageHeight, setPageHeight] = useState(0);
  /** The height of everything above the tab bar. When the page has scrolled that far, the tab bar stays at the top. */
  const [tabBarOffset, setTabBarOffset] = useState(0);
  const queries = [
    useFetchMyData(useAppSelector((state) => state.auth.userId)),
    useFetchBuyRequestCount(),
    useFetchCommunityNotification(1),
    useFetchSystemNotification(1),
  ];

  const scrollTo = (y = 0) => page.current?.scrollTo({ y, animated: true });

  useEffect(() => {
    sendLogEvent({ airbridge: 'view_mypage' });
    sendLogEvent({ braze: 'view_mypage' });
  }, []);

  // When the user selects another tab, scroll to the tab bar. When the screen opens, stay at the top with the profile.
  const previousIndex = useRef(index);
  useEffect(() => {
    if (previousIndex.current !== index) scrollTo(tabBarOffset);
    previousIndex.current = index;
  }, [index, tabBarOffset]);

  function selectTab(tabIndex: number): void {
    logNotificationClick(`${MY_PAGE_ROUTES[tabIndex]?.title} 탭`);
    setIndex(tabIndex);
    // First show the tab, and then store it in the route.
    setTimeout(() => navigation.setParams({ tabIndex }), 0);
  }

  const refresh = () => queries.forEach(({ refetch }) => void refetch());
  const { List } = MY_PAGE_ROUTES[index] ?? MY_PAGE_ROUTES[0];
  return (
    <ScrollToTopScrollView
      scrollRef={page}
      // The tab bar is the second child. All sections above it are inside the first child.
      stickyHeaderIndices={[1]}
      refreshComponent={() => <PullToRefresh isRefreshing={false} onRefresh={refresh} />}
      onLayout={createHeightHandler(setPageHeight)}
    >
      <View onLayout={createHeightHandler(setTabBarOffset)}>
        <MyPageProfileHeader />
        <MyPageIconRow />
      </View>
      <View style={styles.tabs}>
        <TopTabView
          routes={MY_PAGE_ROUTES}
          fontSize="small"
          noBorder={false}
          swipeEnabled={false}
          currentIndex={index}
          onIndexChange={selectTab}
          renderScene={DummyView}
        />
      </View>
      {/* With this height, the tab bar can stay at the top of the screen even if the list is short or still loading. */}
      <View style={{ minHeight: Math.max(pageHeight - TABS_HEIGHT, 0) }}>
        <List stickyHeight={tabBarOffset} onScrollToTop={scrollTo} />
      </View>
    </ScrollToTopScrollView>
  );
}

const styles = StyleSheet.create({ tabs: { height: TABS_HEIGHT } });
