import type { BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { isWeb } from '@/core/config/platformFlags';
import { openTab, type TabTarget } from '@/core/navigation/openTab';
import * as routes from '@/core/navigation/routeNames';
import type { TabName } from '@/core/navigation/routeParams';
import { BRAND_SEARCH_TAB_INDEX } from '@/core/navigation/searchTabs';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { device } from '@/platform/device';
import { Icon } from '@/ui/icons/Icon';
import type { IconName } from '@/ui/icons/iconShapes';
import { Typography } from '@/ui/text/Typography';

type TabRow = { route: TabName; label: string; analyticsName: string; icon: IconName; activeIcon: IconName };

const HOME: TabRow = {
  route: routes.TAB_RECOMMEND,
  label: '홈',
  analyticsName: 'home',
  icon: 'home',
  activeIcon: 'home_active',
};

/** The tabs of the app, from left to right. The first one is shown at the start. */
export const TABS: readonly TabRow[] = [
  HOME,
  {
    route: routes.TAB_SEARCH,
    label: '탐색',
    analyticsName: 'search',
    icon: 'search',
    activeIcon: 'search_active',
  },
  {
    route: routes.TAB_COMMUNITY,
    label: '커뮤니티',
    analyticsName: 'community_landing',
    icon: 'community_landing',
    activeIcon: 'community_landing_active',
  },
  {
    route: routes.TAB_MY_PAGE,
    label: '마이페이지',
    analyticsName: 'mypage',
    icon: 'mypage',
    activeIcon: 'mypage_active',
  },
];

const getTabRow = (route: string) => TABS.find((tab) => tab.route === route) ?? HOME;

/** By default, a press on the focused tab returns to the first screen of the tab. This option turns that off. */
const KEEP_CURRENT_SCREEN = { behavior: { scrollToTop: false, popToTop: false } };

export function BottomTabBar({ state, navigation }: BottomTabBarProps) {
  const landingTest = useAppSelector(({ orvik }) => orvik.variable.search?.landing?.test);
  /** The key of a pressed tab whose screen is not shown yet. */
  const [openingKey, setOpeningKey] = useState<string>();

  /** These two tabs always open with their first screen. The others show the screen that was last open in them. */
  const paramsByTab: Record<string, object | undefined> = {
    [routes.TAB_COMMUNITY]: {
      screen: routes.COMMUNITY,
      params: { tabType: 'all', from: 'bottom_tab' },
    },
    [routes.TAB_SEARCH]: {
      screen: routes.SEARCH,
      params: { initIdx: BRAND_SEARCH_TAB_INDEX, from: landingTest === 'A' ? 'search' : 'bottomtab' },
    },
  };

  /** Opens the pressed tab. Does nothing if that tab is focused, or if a screen has cancelled the press. */
  function handlePress(key: string, name: string, isFocused: boolean) {
    const event = navigation.emit({
      type: 'tabPress',
      target: key,
      canPreventDefault: true,
      data: KEEP_CURRENT_SCREEN,
    });
    if (isFocused || event.defaultPrevented) return;
    const { label, analyticsName } = getTabRow(name);
    sendLogEvent(
      { airbridge: 'bottomtab_click', braze: `view_${analyticsName}` },
      { airbridge: { action: label } },
    );
    device.vibrateBriefly();
    const params = paramsByTab[name];
    if (!isWeb) return navigation.navigate(name, params);
    // While a browser renders the screen of the new tab, the bar can't change. So first show the pressed tab as
    // focused, and open it after the next frame.
    setOpeningKey(key);
    requestAnimationFrame(() =>
      setTimeout(() => {
        openTab({ screen: name, params } as TabTarget);
        setOpeningKey(undefined);
      }),
    );
  }

  return (
    <View role="tablist" aria-label="주 메뉴" style={styles.bar}>
      {state.routes.map(({ key, name }, index) => {
        const isFocused = openingKey ? openingKey === key : state.index === index;
        return (
          <BottomTabButton
            key={key}
            name={name}
            color={isFocused ? Colors.base.black : Colors.base.grey400}
            isFocused={isFocused}
            onPress={() => handlePress(key, name, isFocused)}
          />
        );
      })}
    </View>
  );
}

type ButtonProps = { name: string; color: string; isFocused: boolean; onPress: () => void };

function BottomTabButton({ name, color, isFocused, onPress }: ButtonProps) {
  const { label, icon, activeIcon } = getTabRow(name);
  return (
    <Pressable
      role="tab"
      aria-selected={isFocused}
      aria-label={label}
      onPress={onPress}
      style={styles.button}
    >
      <Icon name={isFocused ? activeIcon : icon} color={color} />
      <Typography.L10 isBold color={color} style={styles.label}>
        {label}
      </Typography.L10>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey250,
    backgroundColor: Colors.base.white,
  },
  button: { flex: 1, alignItems: 'center', paddingTop: 8, paddingBottom: 7 },
  label: { marginTop: 3 },
});
