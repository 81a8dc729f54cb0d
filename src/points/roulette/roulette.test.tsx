import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Image } from 'react-native';

import { successLogoutAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { PopupView } from '@/ui/overlays/Popup';
import { renderStack } from '@test/renderStack';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import KavrinRunScreen from './KavrinRunScreen';

const service = runService();
// The preset's `Image.getSize` does not call back.
jest.spyOn(Image, 'getSize').mockImplementation();

test('a logout in another tab closes the question about a paid play, and frees the button', async () => {
  signInAs('linked@example.com');
  await renderStack('KavrinRun', KavrinRunScreen, undefined, { overlays: <PopupView /> });
  await screen.findByText(/포인트로/);
  const start = () => fireEvent.press(screen.getByRole('button', { name: '룰렛 돌리기' }));
  start();
  await screen.findByText(/사용하여 룰렛을 1회 돌리기/);

  act(() => void store.dispatch(successLogoutAction()));
  await waitFor(() => expect(screen.queryByText(/사용하여 룰렛을 1회 돌리기/)).toBeNull());
  start();
  await screen.findByText('로그인이 필요한 서비스입니다.');
  expect(service.current.requests.filter(({ method }) => method === 'POST')).toEqual([]);
});
