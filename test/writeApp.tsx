import 'react-native-gesture-handler/jestSetup';

import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import BestShotWriteScreen from '@/community-write/bestShot/BestShotWriteScreen';
import CommunityWriteScreen from '@/community-write/screen/CommunityWriteScreen';
import { queryClient } from '@/core/api/query';
import { isReadyRef, navigationRef } from '@/core/navigation/navigation';
import { successLoginAction, successLogoutAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { PopupView } from '@/ui/overlays/Popup';
import { ToastView } from '@/ui/overlays/Toast';
import { readyMembers, tokenOf } from '@service/members';

// The first render loads much of React Native, which takes long while Jest's cache is empty.
jest.setTimeout(60_000);

// The preset's `Image.getSize` does not call back.
jest.mock('@/platform/picture', () => ({
  ...jest.requireActual('@/platform/picture'),
  readPictureSize: async () => [400, 300],
}));

const Stack = createStackNavigator();
const Blank = () => null;

export function signInAs(email: string | null): void {
  const member = readyMembers.find(({ accounts }) => accounts.some((account) => account.email === email));
  store.dispatch(successLogoutAction());
  queryClient.clear();
  if (!member) return;
  const rest = { needPasswordChange: false, certified_data: null, isSocialOnly: false, platform: [] };
  store.dispatch(
    successLoginAction({
      accessToken: tokenOf(member),
      userId: member.id,
      nickname: member.nickname,
      auth: member.authority,
      ...rest,
    }),
  );
}

/** One of the two editors above a blank home, with the app's dialog and toast. */
export async function openEditor(params?: object, name = 'CommunityWrite'): Promise<void> {
  render(
    <Provider store={store}>
      <QueryClientProvider client={queryClient}>
        <NavigationContainer
          ref={navigationRef}
          initialState={{ routes: [{ name: 'Main' }] }}
          onReady={() => (isReadyRef.current = true)}
        >
          <Stack.Navigator screenOptions={{ headerShown: false, animation: 'none' }}>
            {['Main', 'Auth', 'CommunityDetail'].map((blank) => (
              <Stack.Screen key={blank} name={blank} component={Blank} />
            ))}
            <Stack.Screen name="CommunityWrite" component={CommunityWriteScreen} />
            <Stack.Screen name="BestShotWrite" component={BestShotWriteScreen} />
          </Stack.Navigator>
          <ToastView />
          <PopupView />
        </NavigationContainer>
      </QueryClientProvider>
    </Provider>,
  );
  await act(async () => navigationRef.navigate(name, params));
}

export const PATIENCE = { timeout: 20_000 };

export const see = (text: string | RegExp) => screen.findByText(text, {}, PATIENCE);

export const tap = async (name: string | RegExp) =>
  fireEvent.press(await screen.findByRole('button', { name }, PATIENCE));

export const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

export const shownIn = (label: string) =>
  screen.getAllByLabelText(label).flatMap(({ props }) => props.value ?? []);

export const openScreens = () => navigationRef.getRootState()!.routes.map(({ name }) => name);
