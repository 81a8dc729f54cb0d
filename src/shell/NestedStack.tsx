import type { NavigationAction, ParamListBase, Router, StackNavigationState } from '@react-navigation/native';
import { createStackNavigator, type StackNavigationOptions } from '@react-navigation/stack';
import type { ComponentType, ReactElement } from 'react';

import { isWeb } from '@/core/config/platformFlags';
import { RECOMMEND } from '@/core/navigation/routeNames';
import type { ScreenName } from '@/core/navigation/routeParams';
import { MainLandmark } from '@/ui/layout/MainLandmark';
import { LoadingBoundary } from '@/ui/overlays/screenLoading';

import { SCREENS, type RouteRow } from './routeTables';

const Stack = createStackNavigator<ParamListBase>();

export type StackRouter<Action extends NavigationAction> = Router<
  StackNavigationState<ParamListBase>,
  Action
>;

type Params = { params?: Params } | undefined;

/** A navigator opens the screen that its parameters name once for each object, and some callers keep theirs. */
const copy = (params: Params): Params =>
  params && { ...params, ...(params.params && { params: copy(params.params) }) };

const toOpenScreen = (payload: object = {}, front?: string) => ({
  ...payload,
  ...('params' in payload && { params: copy(payload.params as Params) }),
  // A browser's home may lie above one of its lists, and back leads home from that list, too.
  pop: !(isWeb && front === RECOMMEND),
});

/** "navigate" goes back to an open screen of that name; only "push" opens it a second time. */
export const goBackToOpenScreens = <Action extends NavigationAction>(
  original: StackRouter<Action>,
): Partial<StackRouter<Action>> => ({
  getStateForAction: (state, action, options) =>
    original.getStateForAction(
      state,
      action.type === 'NAVIGATE'
        ? { ...action, payload: toOpenScreen(action.payload, state.routes[state.index]?.name) }
        : action,
      options,
    ),
});

/** The registration of one row: its screen, and its own header or none. */
export const toScreen = (
  { name, header: Header, options, getId }: RouteRow,
  screen = SCREENS[name as ScreenName],
) => {
  if (!screen) throw new Error(`No screen is known for route ${name}.`);
  // As an element the header belongs to its own screen, not to the one around the stack.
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

export const frameScreen = ({ children }: { children: ReactElement }) => (
  <LoadingBoundary>
    <MainLandmark>{children}</MainLandmark>
  </LoadingBoundary>
);

/** A stack inside a root route or a tab. */
export function createNestedStack(rows: readonly RouteRow[]): ComponentType {
  return function NestedStack() {
    return (
      <Stack.Navigator
        screenOptions={{ headerMode: 'screen' }}
        screenLayout={frameScreen}
        UNSTABLE_router={goBackToOpenScreens}
      >
        {rows.map((row) => toScreen(row))}
      </Stack.Navigator>
    );
  };
}
