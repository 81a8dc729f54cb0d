/*
 * Shows the search tabs and keeps the selected tab, the route parameters and the analytics in
 * step. A tap sets the local index at once and the route parameter `initIdx` a moment later. The
 * effect on `initIdx` then logs the view, so a tap and a navigation from elsewhere take the same
 * path. `useHasBrandLanding` decides both what the first tab contains and whether the search
 * button is shown.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';

import { handleRecentlyBrandViewLoadAction } from '@/cars/brands/recentlyViewBrandSlice';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { navigate } from '@/core/navigation/navigation';
import { KEYWORD_SEARCH } from '@/core/navigation/routeNames';
import {
  BRAND_SEARCH_TAB_INDEX,
  CONDITION_SEARCH_TAB_INDEX,
  VERSUS_CAR_COMPARISON_TAB_INDEX,
} from '@/core/navigation/searchTabs';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { logScreenViewEvent } from '@/integrations/firebase/firebaseService';
import { lazyScreen } from '@/ui/screens/lazyScreen';
import { TopTabView } from '@/ui/tabs/TopTabView';
import { useTabIndex } from '@/ui/tabs/useTabIndex';

import { reportKeywordClick } from '../keyword/reportKeywordClick';
import { useHasBrandLanding } from '../useHasBrandLanding';
import { BrandSearchLanding } from './BrandSearchLanding';

const KeywordSearchScreen = lazyScreen(() => import('../keyword/KeywordSearchScreen'));
const ConditionSearchTab = lazyScreen(() => import('../conditions/ConditionSearchTab'));
const VsSearchTab = lazyScreen(() => import('@/compare/tab/VsSearchTab'));

/**
 * The keyword search is also a screen of its own. Here it stands in for the brands and is told
 * whether its tab is in front.
 */
const BrandSearchTab = ({ isShown }: { isShown: boolean }) =>
  useHasBrandLanding() ? <BrandSearchLanding /> : <KeywordSearchScreen isShown={isShown} />;

/** The tabs, each with its index as the key. `en` is the name of the tab in analytics events. */
const SEARCH_TAB_ROUTES = Object.entries({
  [BRAND_SEARCH_TAB_INDEX]: { title: '검색', en: 'brand_search', Page: BrandSearchTab },
  [CONDITION_SEARCH_TAB_INDEX]: { title: '조건별 검색', en: 'condition_search', Page: ConditionSearchTab },
  [VERSUS_CAR_COMPARISON_TAB_INDEX]: { title: 'VS 차량 비교', en: 'vs_search', Page: VsSearchTab },
}).map(([key, tab]) => ({ key, ...tab }));

/** The screen of the search tab. It has three tabs of its own, for three ways to find a car. */
export default function SearchTabContainer() {
  const dispatch = useAppDispatch();
  const navigation = useScreenNavigation<'Search'>();
  const { initIdx, from } = useRouteParams<'Search'>();
  const isLoggedIn = useIsLoggedIn();
  const hasBrandLanding = useHasBrandLanding();
  const [index, setIndex] = useTabIndex(initIdx, SEARCH_TAB_ROUTES.length);

  useEffect(() => {
    void logScreenViewEvent('SearchTabContainer', '탐색');
  }, []);

  // An effect event reads the current `from` and login state without being a dependency. So a
  // login alone does not log a second view.
  const loadBrandsAndLogView = useEffectEvent((tabIndex: number) => {
    if (tabIndex === BRAND_SEARCH_TAB_INDEX && isLoggedIn) dispatch(handleRecentlyBrandViewLoadAction());
    sendLogEvent({ braze: 'view_search' }, { braze: { tab: SEARCH_TAB_ROUTES[tabIndex]?.en, from } });
  });
  // Without `initIdx` nothing is logged. The parameter may be text such as '1', and the strict
  // comparison with the tab index needs a number.
  useEffect(() => {
    if (initIdx !== undefined) loadBrandsAndLogView(Number(initIdx));
  }, [initIdx]);

  function selectTab(newIndex: number): void {
    // `Object.entries` lists integer keys in ascending order, so position 2 holds the tab with key
    // '2'. This lookup relies on the tab indexes being 0, 1 and 2 without a gap.
    logAction('search_tab_click', `${SEARCH_TAB_ROUTES[newIndex]?.title} 탭`);
    setIndex(newIndex);
    // The timer lets React show the new tab first. The parameters of the route change after that.
    setTimeout(() => navigation.setParams({ initIdx: newIndex, from: 'search' }));
  }

  function openKeywordSearch(): void {
    // The next screen gets the name of the current tab as its origin, while the click event
    // reports where this screen was opened from.
    navigate(KEYWORD_SEARCH, { from: SEARCH_TAB_ROUTES[index]?.en });
    reportKeywordClick('탐색탭 검색', from);
  }

  // The keys of the tabs are text, so the index is converted before the two are compared for
  // `isShown`.
  return (
    <TopTabView
      scrollable
      swipeEnabled={false}
      routes={SEARCH_TAB_ROUTES}
      currentIndex={index}
      onIndexChange={selectTab}
      isSearch={hasBrandLanding}
      searchFn={openKeywordSearch}
      renderScene={({ route: { key, Page } }) => (
        <Page isShown={key === String(index)} isFrom={from ?? 'search'} />
      )}
      style={styles.screen}
    />
  );
}

const styles = StyleSheet.create({ screen: { backgroundColor: Colors.base.white } });
