/*
 * Shows a link from the keyword search to the search by conditions, but only if the user came from
 * the home screen. A tap opens the search tab and reports the click.
 */
import { StyleSheet } from 'react-native';

import { openTab } from '@/core/navigation/openTab';
import { SEARCH, TAB_SEARCH } from '@/core/navigation/routeNames';
import { CONDITION_SEARCH_TAB_INDEX } from '@/core/navigation/searchTabs';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import { reportKeywordClick } from './reportKeywordClick';

/** A link to the search by conditions. */
export function ConditionSearchBanner() {
  const { from } = useRouteParams();
  // In the search tab, the search by conditions is already visible as the next tab.
  if (from !== 'home') return null;

  function openConditionSearch(): void {
    // The two values of `from` differ on purpose of use: the opened screen gets `keyword_search`
    // as its origin, while the click is reported with the origin of this screen, which is `home`
    // here.
    const params = { initIdx: CONDITION_SEARCH_TAB_INDEX, from: 'keyword_search' };
    // The parameters are nested: the outer `screen` is the tab, the inner one is the screen within
    // it, and `params` belong to the latter.
    openTab({ screen: TAB_SEARCH, params: { screen: SEARCH, params } });
    reportKeywordClick('조건별 검색', from);
  }

  return (
    <EventButton style={styles.banner} onPress={openConditionSearch}>
      <Typography.L14>
        <Typography.L14 isBold>원하는 조건</Typography.L14>에 따라 검색하기
      </Typography.L14>
      <Icon name="arrow_right" size={18} color={Colors.base.grey600} />
    </EventButton>
  );
}

const styles = StyleSheet.create({
  banner: {
    height: 52,
    marginTop: 8,
    marginHorizontal: 20,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderRadius: 8,
    borderWidth: 1,
    borderColor: Colors.base.grey250,
  },
});
