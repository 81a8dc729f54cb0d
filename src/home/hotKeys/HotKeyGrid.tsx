/*
 * Builds four tiles from one list of texts, pictures and `open` handlers, and places them in two
 * views of two. A tap is logged and then handed to the tile's own handler, which opens a search
 * tab, starts an estimate or navigates to a route. The sheet of the estimate hook is rendered
 * beside the rows, because `startEstimate` may need it on the screen.
 */
import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { navigate } from '@/core/navigation/navigation';
import { AUTO_CASHBACK, CONSULTING_LANDING } from '@/core/navigation/routeNames';
import { BRAND_SEARCH_TAB_INDEX } from '@/core/navigation/searchTabs';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';

import { HotKeyTile } from './HotKeyTile';
import { openSearchTab } from './openHomeTargets';
import { useEstimateHotKey } from './useEstimateHotKey';

/** The four large buttons at the top of the home screen, which open the main features. They are called hot keys. */
export function HotKeyGrid() {
  const { startEstimate, carSheet } = useEstimateHotKey();
  // On a narrow screen both rows turn into columns, which gives one column of four tiles.
  // `HotKeyTile` asks the same hook for its margins, so the two must agree.
  const row = [styles.row, useIsNarrow() && styles.stacked];
  const keys = [
    {
      title: '차량 시세 확인',
      description: '최신 할인가 보기',
      image: require('@/Assets/Images/Hotkey/check_car_price.png'),
      open: () => openSearchTab(BRAND_SEARCH_TAB_INDEX),
    },
    {
      title: '견적 계산',
      description: '상담없이 직접 계산하기',
      image: require('@/Assets/Images/Hotkey/estimate_calculate.png'),
      open: startEstimate,
    },
    {
      title: '신차 구매 상담',
      description: '딜러 견적 받아보기',
      image: require('@/Assets/Images/Hotkey/consulting.png'),
      open: () => navigate(CONSULTING_LANDING, { isFrom: 'home' }),
    },
    {
      title: '오토캐시백',
      description: '국내 최대 캐시백 받기',
      image: require('@/Assets/Images/Hotkey/auto_cashback.png'),
      open: () => navigate(AUTO_CASHBACK, { from: 'home' }),
    },
  ];

  // `open` is split off so that the spread passes on just the texts and the picture. The index
  // counts through both rows: with two columns, index 2 gives 2 % 2 = 0, so the third tile has no
  // left margin.
  const tiles = keys.map(({ open, ...key }, index) => (
    <HotKeyTile
      key={key.title}
      {...key}
      index={index}
      onPress={() => {
        logAction('home_mainkey_click', key.title);
        open();
      }}
    />
  ));

  return (
    <>
      <View style={row}>{tiles.slice(0, 2)}</View>
      <View style={row}>{tiles.slice(2)}</View>
      {carSheet}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center' },
  stacked: { flexDirection: 'column', alignItems: 'center' },
});
