import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type ScrollViewInstance } from 'react-native';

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

/** The heights of the profile and of the icon row together: there the tab bar sticks. */
const STICKY_OFFSET = 365;
/** One point more than the bar: a pager without any height would not move the indicator. */
const TABS_HEIGHT = 41;

/** The tabs in their order, each with its list. */
const MY_PAGE_ROUTES = [
  { key: '#커뮤니티 알림', title: '커뮤니티 알림', List: CommunityNotificationTab },
  { key: '#소식 & 공지', title: '소식 & 공지', List: NewsNotificationTab },
] as const;

const DummyView = () => <View />;

export function LoggedInMyPage() {
  const navigation = useScreenNavigation<'MyPage'>();
  const [index, setIndex] = useTabIndex(useRouteParams<'MyPage'>().tabIndex, MY_PAGE_ROUTES.length);
  const page = useRef<ScrollViewInstance>(null);
  const [pageHeight, setPageHeight] = useState(0);
  const entries = [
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

  // The page opens on the profile, whichever tab it opens with.
  const shownIndex = useRef(index);
  useEffect(() => {
    if (shownIndex.current !== index) scrollTo(STICKY_OFFSET);
    shownIndex.current = index;
  }, [index]);

  function selectTab(tabIndex: number): void {
    logNotificationClick(`${MY_PAGE_ROUTES[tabIndex]?.title} 탭`);
    setIndex(tabIndex);
    setTimeout(() => navigation.setParams({ tabIndex }), 0);
  }

  const refresh = () => entries.forEach(({ refetch }) => void refetch());
  const { List } = MY_PAGE_ROUTES[index] ?? MY_PAGE_ROUTES[0];
  return (
    <ScrollToTopScrollView
      scrollRef={page}
      stickyHeaderIndices={[2]}
      refreshComponent={() => <PullToRefresh isRefreshing={false} onRefresh={refresh} />}
      onLayout={({ nativeEvent }) => setPageHeight(nativeEvent.layout.height)}
    >
      <MyPageProfileHeader />
      <MyPageIconRow />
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
      {/* Also under a short list the bar can reach the top, and stays there while the next list loads. */}
      <View style={{ minHeight: Math.max(pageHeight - TABS_HEIGHT, 0) }}>
        <List stickyHeight={STICKY_OFFSET} onScrollToTop={scrollTo} />
      </View>
    </ScrollToTopScrollView>
  );
}

const styles = StyleSheet.create({ tabs: { height: TABS_HEIGHT } });
