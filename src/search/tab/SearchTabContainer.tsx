import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { handleRecentlyBrandViewLoadAction } from '@/cars/brands/recentlyViewBrandSlice';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { navigate } from '@/core/navigation/navigation';
import { KEYWORD_SEARCH } from '@/core/navigation/routeNames';
import {
  BRAND_SEARCH_TAB_INDEX,
  CONDITION_SEARCH_TAB_INDEX,
  SEARCH_TAB_ROUTES,
  VERSUS_CAR_COMPARISON_TAB_INDEX,
} from '@/core/navigation/tabRoutes';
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

type PageInput = { hasBrandLanding: boolean; isShown: boolean; isFrom: string };

/** What stands under each tab. */
const PAGES: Record<string, (input: PageInput) => ReactNode> = {
  [BRAND_SEARCH_TAB_INDEX]: ({ hasBrandLanding, isShown }) =>
    hasBrandLanding ? <BrandSearchLanding /> : <KeywordSearchScreen isShown={isShown} />,

  [CONDITION_SEARCH_TAB_INDEX]: () => <ConditionSearchTab />,

  [VERSUS_CAR_COMPARISON_TAB_INDEX]: ({ isFrom }) => <VsSearchTab isFrom={isFrom} />,
};

const TABS = SEARCH_TAB_ROUTES.map(({ key, title }) => ({ key: String(key), title }));

export default function SearchTabContainer() {
  const dispatch = useAppDispatch();
  const navigation = useScreenNavigation<'Search'>();
  const { initIdx, from } = useRouteParams<'Search'>();
  const isLoggedIn = useIsLoggedIn();
  const hasBrandLanding = useHasBrandLanding();
  const [index, setIndex] = useTabIndex(initIdx, TABS.length);

  useEffect(() => {
    void logScreenViewEvent('SearchTabContainer', '탐색');
  }, []);

  const arrive = useEffectEvent((asked: number) => {
    if (asked === BRAND_SEARCH_TAB_INDEX && isLoggedIn) dispatch(handleRecentlyBrandViewLoadAction());
    sendLogEvent({ braze: 'view_search' }, { braze: { tab: SEARCH_TAB_ROUTES[asked]?.en, from } });
  });
  useEffect(() => {
    if (initIdx !== undefined) arrive(Number(initIdx));
  }, [initIdx]);

  function selectTab(selected: number): void {
    logAction('search_tab_click', `${TABS[selected]?.title} 탭`);
    setIndex(selected);
    setTimeout(() => navigation.setParams({ initIdx: selected, from: 'search' }));
  }

  function openKeywordSearch(): void {
    navigate(KEYWORD_SEARCH, { from: SEARCH_TAB_ROUTES[index]?.en });
    reportKeywordClick('탐색탭 검색', from);
  }

  return (
    <TopTabView
      scrollable
      swipeEnabled={false}
      routes={TABS}
      currentIndex={index}
      onIndexChange={selectTab}
      isSearch={hasBrandLanding}
      searchFn={openKeywordSearch}
      renderScene={({ route }) =>
        PAGES[route.key]?.({
          hasBrandLanding,
          isShown: route.key === String(index),
          isFrom: from ?? 'search',
        })
      }
      style={styles.screen}
    />
  );
}

const styles = StyleSheet.create({ screen: { backgroundColor: Colors.base.white } });
