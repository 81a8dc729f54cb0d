/*
 * Shows four icon buttons in one card, which wraps into two rows on a narrow screen. The buttons
 * are constants outside the component, since their texts, pictures and handlers need no hooks; the
 * component picks which of them to show and adds the logging. Each handler opens either a hosted
 * page or a search tab. The row's width comes from `useHotKeySize`, so the card lines up with the
 * large tiles above it.
 */
import { Image, StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { getHost } from '@/core/config/environment';
import { isDone } from '@/core/format';
import { VERSUS_CAR_COMPARISON_TAB_INDEX } from '@/core/navigation/searchTabs';
import { useAppSelector } from '@/core/state/store';
import { getSellMyCarParams } from '@/integrations/pages/sellMyCar';
import { EventButton } from '@/ui/buttons/EventButton';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { cardStyle, HOT_KEY_GAP, useIsWideScreen, useHotKeySize } from './hotKeyLayout';
import { openHostedPage, openSearchTab, SWITCH_OVER_DATE } from './openHomeTargets';

type SubHotKey = { title: string; image: number; onPress: () => void };

const SPECIAL_CARS: SubHotKey = {
  title: '특장차',
  image: require('@/Assets/Images/Hotkey/special_brand.png'),
  // The host is read when the button is pressed, not when the module loads, so the address follows
  // the environment in use at that moment.
  onPress: () => openHostedPage({ title: '특장차 브랜드', url: `${getHost()}/ads/special-car` }),
};
const QUICK_RENT: SubHotKey = {
  title: '빠른렌트/리스',
  image: require('@/Assets/Images/Hotkey/quick_rent_lease.png'),
  onPress: () => {
    // The date is checked again at each press, so an app that stays open past the switch-over can
    // follow it without a restart. Before that, the address ends at the base path, because the
    // suffix is empty.
    const subpage = isDone(SWITCH_OVER_DATE) ? '/quick-rent-lease' : '';
    openHostedPage({ title: '빠른렌트/리스', url: `${getHost()}/ads/hyundai-capital${subpage}` });
  },
};
const SELL_MY_CAR: SubHotKey = {
  title: '내차팔기',
  image: require('@/Assets/Images/Hotkey/sell_my_car.png'),
  onPress: () => openHostedPage(getSellMyCarParams()),
};
const CORPORATE_CARS: SubHotKey = {
  title: '법인차량',
  image: require('@/Assets/Images/Hotkey/corp_car_new.png'),
  onPress: () => openHostedPage({ title: '법인차량', url: `${getHost()}/ads/corporation-car` }),
};
const COMPARISON: SubHotKey = {
  title: '차량비교',
  image: require('@/Assets/Images/Hotkey/car_comparison.png'),
  onPress: () => openSearchTab(VERSUS_CAR_COMPARISON_TAB_INDEX),
};

/** A row of four smaller buttons, below the large ones at the top of the home screen. */
export function SubHotKeyRow() {
  const isWide = useIsWideScreen();
  const { rowWidth } = useHotKeySize();
  const offersCorporateCars = useAppSelector((state) => state.orvik.variable.home?.hotKey?.corpCarEnabled);
  // The third place is shared: corporate cars replace the sale of cars when the flag is set. A
  // missing flag leaves the sale button there. The titles must differ from each other, because
  // they are also the React keys.
  const keys = [SPECIAL_CARS, QUICK_RENT, offersCorporateCars ? CORPORATE_CARS : SELL_MY_CAR, COMPARISON];

  // `wrapped` has to come last, because it sets the horizontal padding of `between` from 8 back to
  // 0. Two items of half the row's width need the full width; with the padding they would not fit
  // beside each other, and each would get a line of its own.
  return (
    <View
      style={[
        styles.card,
        { width: rowWidth },
        isWide ? styles.around : styles.between,
        useIsNarrow() && styles.wrapped,
      ]}
    >
      {keys.map(({ title, image, onPress }) => (
        <SubHotKeyItem
          key={title}
          title={title}
          image={image}
          onPress={() => {
            // Here the page opens first and the tap is logged afterwards, while the large tiles
            // log first. If `onPress` threw, nothing would be logged.
            onPress();
            logAction('home_subkey_click', title);
          }}
        />
      ))}
    </View>
  );
}

function SubHotKeyItem({ title, image, onPress }: SubHotKey) {
  const Label = useIsWideScreen() ? Typography.L16 : Typography.L12;
  // The 16 in the formula below is the padding of 8 on both sides. A row of 280 gives (280 - 16) /
  // 4 = 66 for each button; a row of 330 would give 78.5, which is capped at 70, and
  // `space-between` spreads the rest.
  const { rowWidth } = useHotKeySize();
  // Usually, all four buttons fit beside each other. On a narrow screen, there are two rows of two buttons.
  const minWidth = useIsNarrow() ? rowWidth / 2 : Math.min(70, (rowWidth - 16) / 4);
  return (
    <EventButton style={[styles.item, { minWidth }]} onPress={onPress}>
      <View style={styles.square}>
        <Image alt="" source={image} resizeMode="contain" style={styles.picture} />
      </View>
      <Label>{title}</Label>
    </EventButton>
  );
}

/**
 * The picture is larger than the square that holds it: 63 against 46, so it reaches 8.5 points
 * beyond each side. The layout reserves just the square, which keeps the labels close and the
 * buttons narrow.
 */
const styles = StyleSheet.create({
  card: { ...cardStyle, alignSelf: 'center', flexDirection: 'row', marginTop: HOT_KEY_GAP },
  between: { justifyContent: 'space-between', paddingHorizontal: 8 },
  wrapped: { flexWrap: 'wrap', paddingHorizontal: 0 },
  around: { justifyContent: 'space-around' },
  item: { alignItems: 'center', gap: 6, paddingVertical: 14 },
  square: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 63, height: 63 },
});
