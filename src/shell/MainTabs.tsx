import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import type { ParamListBase } from '@react-navigation/native';

import { getEnv } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { DevModeStrip } from '@/integrations/developer/DevModeStrip';

import { BottomTabBar, TABS } from './BottomTabBar';
import { createNestedStack } from './NestedStack';
import { NESTED_ROUTES } from './routeTables';
import { restoreTabsOnBack } from './tabVisits';

const Tab = createBottomTabNavigator<ParamListBase>();

const tabScreens = TABS.map(({ route }) => (
  <Tab.Screen key={route} name={route} component={createNestedStack(NESTED_ROUTES[route])} />
));

const EXIT_SCREENS = ['Main', 'Recommend', 'Search', 'CommunityRefine', 'MyPage', 'home'];

/** True if Android's back key may leave the app from this screen. `name` is its route name or its analytics name. */
export const canExit = (name: string | undefined) => name !== undefined && EXIT_SCREENS.includes(name);

export function MainTabs() {
  return (
    <>
      <Tab.Navigator
        backBehavior={isWeb ? 'fullHistory' : 'firstRoute'}
        UNSTABLE_router={isWeb ? restoreTabsOnBack : undefined}
        screenOptions={{ headerShown: false }}
        tabBar={(props) => <BottomTabBar {...props} />}
      >
        {tabScreens}
      </Tab.Navigator>
      {getEnv() === 'dev' && <DevModeStrip />}
    </>
  );
}
