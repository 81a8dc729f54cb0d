import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';

import { SEARCH_CAR_TYPE_NAME } from './choices';
import { ElectricConditionSearch } from './filter/ElectricConditionSearch';
import { NonElectricConditionSearch } from './filter/NonElectricConditionSearch';
import { SegmentTabBar } from './filter/SegmentTabBar';
import { SEARCH_EVENTS } from './searchEvents';

const CONDITION_SEARCH_ROUTES = [
  { key: '#nonElectric', title: SEARCH_CAR_TYPE_NAME.nonElectricCar, Filter: NonElectricConditionSearch },
  { key: '#electric', title: SEARCH_CAR_TYPE_NAME.electricCar, Filter: ElectricConditionSearch },
] as const;

/** Two tabs, with the filter for electric cars and the filter for all others. */
function ConditionSearchScreen() {
  const [currentIndex, setCurrentIndex] = useState(0);

  function selectTab(index: number): void {
    const { title } = CONDITION_SEARCH_ROUTES[index]!;
    logAction(SEARCH_EVENTS[title].click, `[${title}] 탭`);
    setCurrentIndex(index);
  }

  return (
    <View style={styles.screen}>
      <SegmentTabBar
        margin={20}
        routes={CONDITION_SEARCH_ROUTES}
        currentIndex={currentIndex}
        onIndexChange={selectTab}
        renderScene={({ route: { Filter } }) => <Filter />}
      />
    </View>
  );
}

/** The page of the search tab with the search by conditions. */
export default function ConditionSearchTab() {
  const isFocused = useIsScreenFocused();
  // A link can open results above the search tab before the user has seen the tab. The filter is not mounted then,
  // because its own search would replace these results in the store.
  const [hasBeenFocused, setHasBeenFocused] = useState(isFocused);
  if (isFocused && !hasBeenFocused) setHasBeenFocused(true);
  return hasBeenFocused ? <ConditionSearchScreen /> : null;
}

const styles = StyleSheet.create({ screen: { flex: 1, paddingTop: 16 } });
