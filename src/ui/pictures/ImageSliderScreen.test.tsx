/*
 * Renders the picture screen in a real stack navigator and checks its counter, its buttons, what
 * it saves and the theme around it. `open` mounts `Frame` inside `LayoutProvider`, navigates
 * through the shared `container` ref and advances the fake timers, so a test continues with the
 * screen on display. `Frame` prints the theme of `LayoutContext` as text, which makes the screen's
 * calls of `changeTheme` visible to a test.
 */
import 'react-native-gesture-handler/jestSetup';

import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { use } from 'react';
import { Image, Text } from 'react-native';

import { LayoutContext, LayoutProvider } from '@/ui/layout/LayoutContext';

import ImageSliderScreen from './ImageSliderScreen';
import * as saving from './savePicture';

type Routes = { Home: undefined; ImageSlider: { imageList: string[]; initialIndex?: number } };

const Stack = createStackNavigator<Routes>();
const container = createNavigationContainerRef<Routes>();

/**
 * The stack starts on this empty screen, so that the back button has somewhere to return to.
 */
const Home = () => null;

function Frame() {
  const { theme } = use(LayoutContext);
  return (
    <NavigationContainer ref={container}>
      <Text>{`frame: ${theme}`}</Text>
      <Stack.Navigator screenOptions={{ headerShown: false, animation: 'none' }}>
        <Stack.Screen name="Home" component={Home} />
        <Stack.Screen name="ImageSlider" component={ImageSliderScreen} />
      </Stack.Navigator>
    </NavigationContainer>
  );
}

beforeEach(() => {
  jest.useFakeTimers();
  // This mock never answers, so the natural size stays unknown and the viewer takes the whole
  // frame as the fitted size.
  jest.spyOn(Image, 'getSize').mockImplementation();
});

const open = (params: Routes['ImageSlider']) => {
  render(<Frame />, { wrapper: LayoutProvider });
  act(() => container.navigate('ImageSlider', params));
  // The navigator renders a new screen some frames later.
  act(() => jest.advanceTimersByTime(100));
};

test('the frame around the screen is dark until the user leaves the pictures', async () => {
  open({ imageList: ['a', 'b', 'c'], initialIndex: 1 });
  await screen.findByText('frame: dark');
  // `initialIndex` counts from 0, so 1 is shown as 1 + 1 = 2 of 3.
  expect(screen.getByText('2/3')).toBeOnTheScreen();
  fireEvent.press(screen.getByRole('button', { name: '뒤로 가기' }));
  await waitFor(() => expect(screen.queryByText('2/3')).toBeNull());
  // The cleanup of the screen's focus effect has set the theme back to light.
  expect(screen.getByText('frame: light')).toBeOnTheScreen();
});

test('a single picture has no counter and can be saved', () => {
  const save = jest.spyOn(saving, 'savePicture').mockResolvedValue();
  open({ imageList: ['a'] });
  // Without `initialIndex` the screen uses -1: that hides the counter, while the picture index is
  // raised to 0, so 'a' is the one to save.
  expect(screen.queryByText('1/1')).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: '저장' }));
  expect(save).toHaveBeenCalledWith('a');
});

test('buttons for screen readers change the picture, and the current one is saved', () => {
  const save = jest.spyOn(saving, 'savePicture').mockResolvedValue();
  open({ imageList: ['a', 'b'], initialIndex: 0 });
  fireEvent.press(screen.getByRole('button', { name: '다음 사진' }));
  expect(screen.getByText('2/2')).toBeOnTheScreen();
  // The index is now 1, which equals `pictures.length - 1`, so there is no next picture.
  expect(screen.getByRole('button', { name: '다음 사진' })).toBeDisabled();
  fireEvent.press(screen.getByRole('button', { name: '저장' }));
  expect(save).toHaveBeenLastCalledWith('b');
});
