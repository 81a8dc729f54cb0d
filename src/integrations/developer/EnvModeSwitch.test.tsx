/*
 * Renders the hidden developer switch in a navigator with the app's store, and replaces the clock
 * with fake timers. `tap` raises the count of taps, `wait` moves the countdown on, and `getButton`
 * returns null while the button is hidden. One test follows the countdown to its end. The other
 * presses the button and checks the session, the servers, the toast and the routes.
 */
import 'react-native-gesture-handler/jestSetup';

import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { getEnv } from '@/core/config/environment';
import { isReadyRef, navigationRef } from '@/core/navigation/navigation';
import { codePush } from '@/platform/codePush';
import { store } from '@/shell/store';
import { Toast } from '@/ui/overlays/Toast';
import { signInAs } from '@test/signInAs';

import { EnvModeSwitch } from './EnvModeSwitch';

const Stack = createStackNavigator();

const tap = (times: number) => {
  // `onPress` adds one to the count of the last render, so React must render between two presses.
  // `fireEvent` takes care of that.
  for (let count = 0; count < times; count += 1) fireEvent.press(screen.getByTestId('env-mode-area'));
};
const getButton = () => screen.queryByRole('button', { name: '개발 - 운영 모드 전환' });
const wait = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

beforeEach(() => {
  jest.useFakeTimers();
  render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef} onReady={() => (isReadyRef.current = true)}>
        <Stack.Navigator initialRouteName="Setting" screenOptions={{ animation: 'none' }}>
          <Stack.Screen name="Splash">{() => null}</Stack.Screen>
          <Stack.Screen name="Setting" component={EnvModeSwitch} />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
});
afterEach(() => jest.useRealTimers());

test('the eighth tap shows the button for five seconds', async () => {
  tap(7);
  expect(getButton()).toBeNull();
  tap(1);
  for (const line of ['5초 뒤 사라집니다 😆', '4초 뒤 사라집니다 🤓']) {
    screen.getByText(line);
    await wait(1000);
  }
  await wait(900);
  tap(1); // This tap starts the current second of the countdown again.
  await wait(900);
  screen.getByText('3초 뒤 사라집니다 🤢');
  // Three separate waits, because the timer for the next second starts only after React has
  // rendered the new countdown.
  for (let second = 0; second < 3; second += 1) await wait(1000);
  expect(getButton()).toBeNull();
  // Seven taps are too few again, which proves that the count went back to 0 when the button
  // disappeared.
  tap(7);
  expect(getButton()).toBeNull();
});

test('the switch signs the user out, removes the updates and starts the app with the other servers', async () => {
  const show = jest.spyOn(Toast, 'show').mockReturnValue();
  const clearUpdates = jest.spyOn(codePush, 'clearUpdates');
  signInAs(1);
  tap(8);
  fireEvent.press(getButton()!);
  // The handler awaits `toggleEnv`, so the toast and the splash screen follow only after pending
  // promises have run.
  await wait(0);
  expect(store.getState().auth.accessToken).toBeNull();
  expect(getEnv()).toBe('dev');
  expect(clearUpdates).toHaveBeenCalledTimes(1);
  expect(show.mock.calls).toEqual([['개발 모드', 'check']]);
  expect(navigationRef.getRootState()!.routes.map(({ name }) => name)).toEqual(['Splash']);
});
