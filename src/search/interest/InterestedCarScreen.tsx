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

/** The tabs by index. Analytics know them by `en`. */
const TABS = Object.entries({
  [BOOKMARK_INDEX]: { title: '북마크', en: 'bookmark', Page: BookmarkTab },
  [RECENTLY_VIEWED_INDEX]: { title: '최근 본', en: 'recently_viewed', Page: RecentlyViewedTab },
}).map(([key, tab]) => ({ key, ...tab }));

const reportTab = (index: number) => reportInterestClick(`${TABS[index]?.title} 탭`);

export default function InterestedCarScreen() {
  const navigation = useScreenNavigation<'InterestedCar'>();
  const { tabIndex, from } = useRouteParams<'InterestedCar'>();
  const [index, setIndex] = useTabIndex(tabIndex, TABS.length);

  // In the events every visit begins on the bookmarks, also one that is shown the other tab at once.
  const reported = useRef(BOOKMARK_INDEX);
  useEffect(() => reportTab(BOOKMARK_INDEX), []);
  useEffect(() => {
    if (index !== reported.current) reportTab(index);
    reported.current = index;
  }, [index]);

  const reportView = useEffectEvent(() =>
    sendLogEvent({ braze: 'view_interest_car' }, { braze: { tab: TABS[index]?.en, from } }),
  );
  useEffect(() => {
    if (tabIndex !== undefined) reportView();
  }, [tabIndex]);

  function selectTab(selected: number): void {
    setIndex(selected);
    setTimeout(() => navigation.setParams({ tabIndex: selected }));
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
