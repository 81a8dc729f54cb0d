import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { TopTabView } from '@/ui/tabs/TopTabView';
import { useTabIndex } from '@/ui/tabs/useTabIndex';

import { BOOKMARK_INDEX, RECENTLY_VIEWED_INDEX } from '../tabIndexes';
import { BookmarkTab } from './BookmarkTab';
import { reportInterestClick } from './interestEvents';
import { RecentlyViewedTab } from './RecentlyViewedTab';

/** The tabs, each with its index as the key. `en` is the name of the tab in analytics events. */
const TABS = Object.entries({
  [BOOKMARK_INDEX]: { title: '북마크', en: 'bookmark', Page: BookmarkTab },
  [RECENTLY_VIEWED_INDEX]: { title: '최근 본', en: 'recently_viewed', Page: RecentlyViewedTab },
}).map(([key, tab]) => ({ key, ...tab }));

const reportTab = (index: number) => reportInterestClick(`${TABS[index]?.title} 탭`);

/** Two tabs: the cars that the user has bookmarked, and the cars that the user has viewed last. */
export default function InterestedCarScreen() {
  const navigation = useScreenNavigation<'InterestedCar'>();
  const { tabIndex, from } = useRouteParams<'InterestedCar'>();
  const [index, setIndex] = useTabIndex(tabIndex, TABS.length);

  // Analytics always get an event for the bookmark tab first, even if the screen opens with the other tab.
  const lastReportedIndex = useRef(BOOKMARK_INDEX);
  useEffect(() => reportTab(BOOKMARK_INDEX), []);
  useEffect(() => {
    if (index !== lastReportedIndex.current) reportTab(index);
    lastReportedIndex.current = index;
  }, [index]);

  const reportView = useEffectEvent(() =>
    sendLogEvent({ braze: 'view_interest_car' }, { braze: { tab: TABS[index]?.en, from } }),
  );
  useEffect(() => {
    if (tabIndex !== undefined) reportView();
  }, [tabIndex]);

  function selectTab(newIndex: number): void {
    setIndex(newIndex);
    // The timer lets React show the new tab first. The parameters of the route change after that.
    setTimeout(() => navigation.setParams({ tabIndex: newIndex }));
  }

  return (
    <TopTabView
      fontSize="small"
      routes={TABS}
      currentIndex={index}
      onIndexChange={selectTab}
      renderScene={({ route: { key, Page } }) => <Page isActive={key === String(index)} />}
      style={styles.screen}
    />
  );
}

const styles = StyleSheet.create({ screen: { backgroundColor: Colors.base.white } });
