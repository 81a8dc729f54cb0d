import type { NavigationAction, ParamListBase, Router, StackNavigationState } from '@react-navigation/native';
import { createStackNavigator, type StackNavigationOptions } from '@react-navigation/stack';
import type { ComponentType, ReactElement } from 'react';

import { isWeb } from '@/core/config/platformFlags';
import { RECOMMEND } from '@/core/navigation/routeNames';
import type { ScreenName } from '@/core/navigation/routeParams';
import { MainLandmark } from '@/ui/layout/MainLandmark';
import { LoadingBoundary } from '@/ui/overlays/useLoadingOverlay';

import { SCREENS, type RouteRow } from './routeTables';

const Stack = createStackNavigator<ParamListBase>();

export type StackRouter<Action extends NavigationAction> = Router<
  StackNavigationState<ParamListBase>,
  Action
>;

type Params = { params?: Params } | undefined;

/**
 * Copies the parameters of a route, also the nested ones. They may name a screen that a navigator inside the route
 * opens. But the navigator opens it only once for each object, and some callers pass the same object again.
 */
const copyParams = (params: Params): Params =>
  params && { ...params, ...(params.params && { params: copyParams(params.params) }) };

const createNavigatePayload = (payload: object = {}, focusedRoute?: string) => ({
  ...payload,
  ...('params' in payload && { params: copyParams(payload.params as Params) }),
  // With `pop` React Navigation goes back to a screen that is open. But on the website the home can lie above one of
  // its own lists. The list then opens again above the home, so that back leads to the home.
  pop: !(isWeb && focusedRoute === RECOMMEND),
});

/** Lets "navigate" go back to a screen that is already open. Only "push" opens the same screen a second time. */
export const goBackToOpenScreens = <Action extends NavigationAction>(
  original: StackRouter<Action>,
): Partial<StackRouter<Action>> => ({
  getStateForAction: (state, action, options) =>
    original.getStateForAction(
      state,
      action.type === 'NAVIGATE'
        ? { ...action, payload: createNavigatePayload(action.payload, state.routes[state.index]?.name) }
        : action,
      options,
    ),
});

/** Creates the element that registers a route with its stack: its screen and its header, if it has one. */
export const renderRoute = (
  { name, header: Header, options, getId }: RouteRow,
  screen = SCREENS[name as ScreenName],
) => {
  if (!screen) throw new Error(`No screen is known for route ${name}.`);
  // React Navigation calls `header` as a function. Hooks called directly in it would belong to the screen around the
  // stack. Those of an element belong to the route's own screen.
  const headerOptions: StackNavigationOptions = Header
    ? { header: () => <Header /> }
    : { headerShown: false };
  return (
    <Stack.Screen
      key={name}
      name={name}
      component={screen}
      getId={getId}
      options={{ ...headerOptions, ...options }}
    />
  );
};

export const renderScreenFrame = ({ children }: { children: ReactElement }) => (
  <LoadingBoundary>
    <MainLandmark>{children}</MainLandmark>
  </LoadingBoundary>
);

/** Creates the navigator for the screens inside a root route or a tab. */
export function createNestedStack(rows: readonly RouteRow[]): ComponentType {
  return function NestedStack() {
    return (
      <Stack.Navigator
        screenOptions={{ headerMode: 'screen' }}
        screenLayout={renderScreenFrame}
        UNSTABLE_router={goBackToOpenScreens}
      >
        {rows.map((row) => renderRoute(row))}
      </Stack.Navigator>
    );
  };
}
