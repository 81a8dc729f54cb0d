/*
 * Shows two links, each described by a constant with its texts, its icon and its own `open`
 * function. The store decides which constant fills the first row; the second is fixed.
 * `CarThemeLink` draws either of them and logs the tap before it calls `open`, so a new link needs
 * no logging of its own for the common event.
 */
import { Image, StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { getHost } from '@/core/config/environment';
import { navigate } from '@/core/navigation/navigation';
import { BRAND_PRICE_MAIN, NON_USED_AUDI, WEB } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { stacked, useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

/**
 * `icon` is a number because in React Native, `require` of an image returns an asset id.
 */
type ThemeLink = { icon: number; title: string; sub: string; open: () => void };

const from = 'brand_search';

const SPECIAL_CARS: ThemeLink = {
  icon: require('@/Assets/Images/Hotkey/special_car.png'),
  title: '특장차 브랜드',
  sub: '고품격 퍼스트 클래스 카니발 리무진',
  // The constant may refer to its own title here, because the function runs only on a tap, long
  // after the assignment. `getHost()` is also read at that moment, not when the module loads.
  open: () => navigate(WEB, { title: SPECIAL_CARS.title, url: `${getHost()}/ads/special-car`, from }),
};

const ELECTRIC_CARS: ThemeLink = {
  icon: require('@/Assets/Images/Hotkey/electronic_car.png'),
  title: '전기차 한 눈에 보기',
  sub: '정부 보조금 지원과 연료비 절감',
  // Sends an event of its own in addition to the one from `CarThemeLink`, so one tap on this row
  // is logged twice under different names. `created` is the time of the tap.
  open() {
    sendLogEvent({ braze: 'search_electric_theme_click' }, { braze: { created: new Date().toISOString() } });
    navigate(BRAND_PRICE_MAIN, {
      queryParams: { area_1: '서울' },
      headerName: '전기차',
      idCarBrand: 'electric',
      isEv: true,
      from,
    });
  },
};

const CERTIFIED_CARS: ThemeLink = {
  icon: require('@/Assets/Images/Hotkey/non_used_audi.png'),
  title: '아우디 인증 중고차',
  sub: '최고 품질의 중고차를 더 합리적으로',
  open: () => navigate(NON_USED_AUDI, { from }),
};

/** Links to pages about special kinds of cars. */
export function CarThemeLinks() {
  // If `search` is missing, this is undefined and the row shows the special cars.
  const hasCertifiedCars = useAppSelector(({ orvik }) => orvik.variable.search?.audiEnabled);
  return (
    <View style={styles.rows}>
      <CarThemeLink {...(hasCertifiedCars ? CERTIFIED_CARS : SPECIAL_CARS)} />
      <CarThemeLink {...ELECTRIC_CARS} />
    </View>
  );
}

/**
 * On a narrow screen, the row takes the `stacked` style, the texts lose their `flex: 1` and gap,
 * and the arrow at the end is left out. A style of `false` is ignored by React Native.
 */
function CarThemeLink({ icon, title, sub, open }: ThemeLink) {
  const isNarrow = useIsNarrow();
  function logAndOpen(): void {
    // Without an event name for Braze, `sendLogEvent` writes the `braze` data only to the in-house event log.
    sendLogEvent({ airbridge: 'brand_search_recom_theme_click' }, { braze: { action: title } });
    open();
  }

  return (
    <EventButton style={[styles.row, isNarrow && stacked]} onPress={logAndOpen}>
      <Image alt="" source={icon} resizeMode="contain" style={styles.icon} />
      <View style={!isNarrow && styles.texts}>
        <Typography.H14>{title}</Typography.H14>
        <Typography.L12 color={Colors.base.grey600}>{sub}</Typography.L12>
      </View>
      {!isNarrow && <Icon name="arrow_right" size={18} color={Colors.base.grey400} />}
    </EventButton>
  );
}

const styles = StyleSheet.create({
  rows: { marginHorizontal: 20, marginTop: 20, marginBottom: 36, gap: 8 },
  row: {
    minHeight: 68,
    paddingVertical: 10,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderRadius: 10,
    backgroundColor: Colors.base.grey100,
  },
  icon: { width: 40, height: 40 },
  texts: { flex: 1, gap: 4 },
});
