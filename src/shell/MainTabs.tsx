import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { useNavigation, useRoute, type ParamListBase } from '@react-navigation/native';
import { useState } from 'react';

import { getEnv } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { MAIN } from '@/core/navigation/routeNames';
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
 * The tab to which the way back leads. A browser's leads on from there to the screen below: above one that a link has
 * opened, that is the first tab to be shown.
 */
function useFirstTab(): string | undefined {
  const navigation = useNavigation();
  const { params } = useRoute();
  const [isAbove] = useState(() => isWeb && navigation.getState()?.routes[0]?.name !== MAIN);
  const [first] = useState(() => (params as { screen?: string } | undefined)?.screen);
  return isAbove ? TABS.find(({ route }) => route === first)?.route : undefined;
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
