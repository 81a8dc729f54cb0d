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

function ConditionSearchScreen() {
  const [index, setIndex] = useState(0);

  function selectSegment(selected: number): void {
    const { title } = CONDITION_SEARCH_ROUTES[selected]!;
    logAction(SEARCH_EVENTS[title].click, `[${title}] 탭`);
    setIndex(selected);
  }

  return (
    <View style={styles.screen}>
      <SegmentTabBar
        margin={20}
        routes={CONDITION_SEARCH_ROUTES}
        currentIndex={index}
        onIndexChange={selectSegment}
        renderScene={({ route: { Filter } }) => <Filter />}
      />
    </View>
  );
}

/**
 * The search tab's second page. It waits until the tab's screen has been in front: a link opens its results
 * over that screen, and a filter that began to count beneath them would replace their page with its own.
 */
export default function ConditionSearchTab() {
  const isFocused = useIsScreenFocused();
  const [wasFocused, setWasFocused] = useState(isFocused);
  if (isFocused && !wasFocused) setWasFocused(true);
  return wasFocused ? <ConditionSearchScreen /> : null;
}

const styles = StyleSheet.create({ screen: { flex: 1, paddingTop: 16 } });
