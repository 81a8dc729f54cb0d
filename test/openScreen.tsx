import 'react-native-gesture-handler/jestSetup';

import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { QueryClientProvider } from '@tanstack/react-query';
import { act, render } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { Provider } from 'react-redux';

import { queryClient } from '@/core/api/query';
import { isReadyRef, navigationRef } from '@/core/navigation/navigation';
import { store } from '@/shell/store';
import { OverlayHost } from '@/ui/overlays/OverlayHost';

// These screens wait for real requests, on machines that may be busy.

const Stack = createStackNavigator();
const Blank = () => null;
const OTHER_ROUTES = ['Main', 'Auth', 'Web', 'Cafe', 'CommunityDetail', 'CommunityWrite'];

/** Does something, and waits until a screen that it opens is shown: the stack takes two frames for that. */
export async function actAndSettle(action: () => unknown): Promise<void> {
  await act(async () => void action());
  await act(() => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve))));
}

/** Renders a screen alone in a stack whose other routes are blank. */
export async function openScreen(name: string, Screen: ComponentType, params?: object): Promise<void> {
  isReadyRef.current = true;
  render(
    <Provider store={store}>
      <QueryClientProvider client={queryClient}>
        <NavigationContainer ref={navigationRef} initialState={{ routes: [{ name, params }] }}>
          <OverlayHost>
            <Stack.Navigator screenOptions={{ headerShown: false, animation: 'none' }}>
              <Stack.Screen name={name} component={Screen} />
              {OTHER_ROUTES.map((other) => (
                <Stack.Screen key={other} name={other} component={Blank} />
              ))}
            </Stack.Navigator>
          </OverlayHost>
        </NavigationContainer>
      </QueryClientProvider>
    </Provider>,
  );
  await actAndSettle(() => undefined);
}

export function getTopRoute() {
  const { name, params } = navigationRef.getRootState()!.routes.at(-1)!;
  return [name, params];
}
