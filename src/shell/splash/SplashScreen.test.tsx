/*
 * Renders the splash screen in a small navigator with the app's store, and checks which routes are
 * left after a given amount of fake time. A test first prepares the stored install date, the
 * member or the remote variable, then calls `launch`, moves the clock with `wait`, and compares
 * the routes with `HOME` or `LOGIN`. The store and the storage are shared by all tests, so they
 * are reset before each one. The times around 2000 ms come from the splash's duration on phones.
 */
import 'react-native-gesture-handler/jestSetup';

import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Image } from 'react-native';
import { Provider } from 'react-redux';

import { navigate, isReadyRef, navigationRef } from '@/core/navigation/navigation';
import { successLogoutAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { handleOrvikVariableSetAction } from '@/integrations/device/orvikSlice';
import { store } from '@/shell/store';
import { signInAs } from '@test/signInAs';

import { SplashScreen } from './SplashScreen';

const Stack = createStackNavigator();
const Blank = () => null;

function launch(): void {
  render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef} onReady={() => (isReadyRef.current = true)}>
        <Stack.Navigator screenOptions={{ headerShown: false, animation: 'none' }}>
          <Stack.Screen name="Splash" component={SplashScreen} />
          <Stack.Screen name="Main" component={Blank} />
          <Stack.Screen name="Auth" component={Blank} />
          <Stack.Screen name="CarDetail" component={Blank} />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
}

/**
 * The asynchronous variant also lets promises settle between the timers. The splash reads the
 * storage after its timer has fired, so moving the clock alone would not get it to the next
 * screen.
 */
const wait = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
/**
 * Leaves out the keys of the routes, because React Navigation generates them and they differ
 * between runs.
 */
const getRoutes = () => navigationRef.getRootState()!.routes.map(({ name, params }) => [name, params]);
const getButton = () => screen.queryByRole('button', { name: '확인했어요' });

const HOME = [
  'Main',
  { screen: 'TabRecommend', params: { screen: 'Recommend', params: { from: 'splash' } } },
];
const LOGIN = ['Auth', { screen: 'Login', params: { from: 'splash' } }];

beforeEach(async () => {
  // Months count from zero, so this is the morning of 1 July, and the first launch stores
  // '2026.07.01'.
  jest.useFakeTimers({ now: new Date(2026, 6, 1, 9) });
  // The mock never calls back, so the size of the photo stays unknown, and only the timer in
  // `SplashView` can end the wait for it.
  jest.spyOn(Image, 'getSize').mockReturnValue(undefined as never);
  await storage.clear();
  store.dispatch(successLogoutAction());
  store.dispatch(handleOrvikVariableSetAction({}));
});
afterEach(() => jest.useRealTimers());

test('at the first launch, the splash stays until the user closes the guide', async () => {
  launch();
  await wait(1999);
  expect(getButton()).toBeNull();
  // A whole minute passes after the end of the splash, to show that no timer closes the guide or
  // leaves the splash.
  await wait(60_000);
  expect(getRoutes()).toEqual([['Splash', undefined]]);
  fireEvent.press(getButton()!);
  await wait(0);
  expect(getRoutes()).toEqual([HOME]);
  expect(await storage.getItem('install_date')).toBe('2026.07.01');
});

// The login opens only if both conditions hold: nobody is signed in, and the remote variable
// enables social login. The third case has the variable enabled too, but its member still gets the
// home.
test.each([
  ['signed out', null, false, HOME],
  ['signed out with social login', null, true, LOGIN],
  ['signed in', 1, true, HOME],
])('a later launch goes on by itself: %s', async (_, member, enabled, target) => {
  await storage.setItem('install_date', '2025.01.01');
  signInAs(member);
  launch();
  // The remote variable is read when the splash ends.
  act(() => void store.dispatch(handleOrvikVariableSetAction({ myPage: { socialLogin: { enabled } } })));
  // The timer started with the first render, but `finishSplash` is an effect event, so it sees the
  // variable from the latest render.
  await wait(1999);
  expect(getRoutes()).toEqual([['Splash', undefined]]);
  await wait(1);
  expect(getRoutes()).toEqual([target]);
  expect(await storage.getItem('install_date')).toBe('2025.01.01');
});

// The replacement names the splash's own key as its source. So the home takes the place below, and
// the linked screen with its parameters stays on top.
test('a screen that a link has opened above the splash stays focused, and the guide does not open', async () => {
  launch();
  act(() => navigate('CarDetail', { id: 7 }));
  await wait(2000);
  expect(getButton()).toBeNull();
  expect(getRoutes()).toEqual([HOME, ['CarDetail', { id: 7 }]]);
});

test('the logo is shown if the size of the photo is unknown after a second', async () => {
  launch();
  await wait(999);
  expect(screen.queryByText('자동차, 고민하고 있다면')).toBeNull();
  await wait(1);
  screen.getByText('자동차, 고민하고 있다면');
});
