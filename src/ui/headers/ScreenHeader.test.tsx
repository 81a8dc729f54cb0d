/*
 * Renders `ScreenHeader` in a real stack navigator and presses its back button by the accessible
 * name. `open` builds the navigation history, and `getRoutes` reads what is left of it through
 * `navigationRef`. Spies on `airbridge` show which events the header sends.
 */
import 'react-native-gesture-handler/jestSetup';

import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import '@/shell/store';
import { navigationRef } from '@/core/navigation/navigation';
import { airbridge } from '@/platform/airbridge';

import { ScreenHeader, type ScreenHeaderProps } from './ScreenHeader';

const Stack = createStackNavigator();

/** Opens these screens on top of each other. All of them have a header with these props. */
function open(names: string[], props: ScreenHeaderProps = {}) {
  // The last name becomes the focused screen: `['Main', 'Recall']` gives index 1, with `Main` to
  // go back to. The `from` parameter is what the sign-up test expects in its event.
  const routes = names.map((name) => ({ name, params: { from: 'login' } }));
  const header = () => <ScreenHeader {...props} />;
  render(
    <NavigationContainer ref={navigationRef} initialState={{ routes, index: routes.length - 1 }}>
      <Stack.Navigator screenOptions={{ header, animation: 'none' }}>
        {['Main', 'Recall', 'SignUpFirst', 'SignUpSecond'].map((name) => (
          <Stack.Screen key={name} name={name}>
            {() => null}
          </Stack.Screen>
        ))}
      </Stack.Navigator>
    </NavigationContainer>,
  );
}

const pressBack = () => fireEvent.press(screen.getByRole('button', { name: '뒤로 가기' }));
const getRoutes = () => navigationRef.getRootState()?.routes.map(({ name }) => name);

// `airbridge` is shared by the tests, so a spy that stayed in place would affect the next one.
afterEach(() => jest.restoreAllMocks());

// With `Recall` alone `canGoBack()` is false, so `useGoBack` replaces that screen with the home
// screen. The history therefore still has one entry.
test.each([
  ['goes one screen back', ['Main', 'Recall'], ['Main']],
  ['leads home from a screen that a link opened', ['Recall'], ['Main']],
])('the back control %s', (_, before, after) => {
  open(before);
  act(pressBack);
  expect(getRoutes()).toEqual(after);
});

// For an empty title `ScreenHeader` passes an undefined role. `Title` spreads its props after its
// own `header` role, so the undefined value wins.
test('a screen without a title has no empty heading', () => {
  open(['Main'], { title: '' });
  expect(screen.queryByRole('header')).toBeNull();
});

test('the back button of a sign-up page first sends its event, and then calls the handler of the screen', () => {
  // The spy and the handler write to the same list, so the comparison also checks their order.
  const calls: unknown[] = [];
  jest.spyOn(airbridge, 'sendEvent').mockImplementation((name, data) => void calls.push([name, data]));
  open(['SignUpSecond'], { handleLeftClick: () => calls.push('own action') });
  pressBack();
  expect(calls).toEqual([
    [
      'signup_page2_back_click',
      expect.objectContaining({ action: '회원가입 2페이지 뒤로가기 클릭', from: 'login' }),
    ],
    'own action',
  ]);
});

// A sign-up page is used because an enabled button would send an event there. The disabled branch
// has to return before that.
test('a disabled back button only calls the handler for disabled buttons', () => {
  const sendEvent = jest.spyOn(airbridge, 'sendEvent');
  const [handleLeftClick, handleDisabledLeftClick] = [jest.fn(), jest.fn()];
  open(['SignUpFirst'], { isLeftDisabled: true, handleLeftClick, handleDisabledLeftClick });
  pressBack();
  expect(handleDisabledLeftClick).toHaveBeenCalledTimes(1);
  expect(handleLeftClick).not.toHaveBeenCalled();
  expect(sendEvent).not.toHaveBeenCalled();
});

// In the second title a space follows the per cent sign, so decoding throws and the title stays as
// it is.
test.each([
  [encodeURIComponent('설정'), '설정'],
  ['50% 할인', '50% 할인'],
])('the title %s reads %s', (title, text) => {
  open(['Recall'], { title });
  expect(screen.getByRole('header', { name: text })).toBeOnTheScreen();
});
