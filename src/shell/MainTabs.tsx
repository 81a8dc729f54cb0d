import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { useNavigation, useRoute, type ParamListBase } from '@react-navigation/native';
import { useState } from 'react';

import { getEnv } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { DevModeStrip } from '@/integrations/developer/DevModeStrip';

import { BottomTabBar, TABS } from './BottomTabBar';
import { createNestedStack } from './NestedStack';
import { NESTED_ROUTES } from './routeTables';

const Tab = createBottomTabNavigator<ParamListBase>();

const tabScreens = TABS.map(({ route }) => (
  <Tab.Screen key={route} name={route} component={createNestedStack(NESTED_ROUTES[route])} />
));

const EXIT_SCREENS = ['Main', 'Recommend', 'Search', 'CommunityRefine', 'MyPage', 'home'];

/** Whether the hardware back key may leave the app here. Takes route names and analytics names. */
export const canExit = (name: string | undefined) => name !== undefined && EXIT_SCREENS.includes(name);

/**
 * The tab to which the way back leads. In a browser that is the first one to be shown: its entry in the history lies
 * beneath those of the others.
 */
function useFirstTab(): string | undefined {
  const navigation = useNavigation();
  const { key, params } = useRoute();
  const [first] = useState(() => {
    const tabs = navigation.getState()?.routes.find((route) => route.key === key)?.state;
    const { screen } = (params ?? {}) as { screen?: string };
    return isWeb ? (tabs?.routes[tabs.index ?? tabs.routes.length - 1]?.name ?? screen) : undefined;
  });
  return TABS.find(({ route }) => route === first)?.route;
}

export function MainTabs() {
  const firstTab = useFirstTab();
  return (
    <>
      <Tab.Navigator
        initialRouteName={firstTab}
        backBehavior="initialRoute"
        screenOptions={{ headerShown: false }}
        tabBar={(props) => <BottomTabBar {...props} />}
      >
        {tabScreens}
      </Tab.Navigator>
      {getEnv() === 'dev' && <DevModeStrip />}
    </>
  );
}
