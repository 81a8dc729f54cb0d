import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import type { ParamListBase } from '@react-navigation/native';

import { getEnv } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { DevModeStrip } from '@/integrations/developer/DevModeStrip';

import { BottomTabBar, TABS } from './BottomTabBar';
import { createNestedStack } from './NestedStack';
import { NESTED_ROUTES } from './routeTables';
import { createTabRouter } from './tabVisits';

const Tab = createBottomTabNavigator<ParamListBase>();

const tabScreens = TABS.map(({ route }) => (
  <Tab.Screen key={route} name={route} component={createNestedStack(NESTED_ROUTES[route])} />
));

const EXIT_SCREENS = ['Main', 'Recommend', 'Search', 'CommunityRefine', 'MyPage', 'home'];

/** True if Android's back key closes the app on this screen. `name` is the route name or the analytics name. */
export const canExit = (name: string | undefined) => name !== undefined && EXIT_SCREENS.includes(name);

/** The tabs of the app with the bar below them. Each tab has a stack of its own screens. */
export function MainTabs() {
  return (
    <>
      <Tab.Navigator
        backBehavior={isWeb ? 'fullHistory' : 'firstRoute'}
        UNSTABLE_router={isWeb ? createTabRouter : undefined}
        screenOptions={{ headerShown: false }}
        tabBar={(props) => <BottomTabBar {...props} />}
      >
        {tabScreens}
      </Tab.Navigator>
      {getEnv() === 'dev' && <DevModeStrip />}
    </>
  );
}
