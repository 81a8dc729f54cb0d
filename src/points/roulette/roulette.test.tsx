import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Image } from 'react-native';

import { successLogoutAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { PopupView } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import { features } from '@service/features';
import { renderStack } from '@test/renderStack';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { signInAs } from '@test/signInAs';

import KavrinRunScreen from './KavrinRunScreen';

let isLineDead = false;
const service = runService({
  overrides: features.map((route) => ({
    ...route,
    handle: (request) => (isLineDead ? { isCutOff: true } : route.handle(request)),
  })),
});
// The preset's `Image.getSize` does not call back.
jest.spyOn(Image, 'getSize').mockImplementation();

const start = () => fireEvent.press(screen.getByRole('button', { name: '룰렛 돌리기' }));
const plays = () => service.current.requests.filter(({ method }) => method === 'POST');

test.each([
  ['since the screen was opened', true],
  ['since the free play was seen', false],
])('on a line that is dead %s, no price is named, and the free play stays', async (_, isDeadFirst) => {
  const toast = jest.spyOn(Toast, 'show').mockReset().mockReturnValue();
  signInAs('hong@example.com');
  isLineDead = isDeadFirst;
  await renderStack('KavrinRun', KavrinRunScreen, undefined, { overlays: <PopupView /> });
  await settled();
  isLineDead = true;
  start();
  await waitFor(() => expect(toast).toHaveBeenCalledWith('다시 한번 시도해주세요.'));
  expect(screen.queryByText(/사용하여 룰렛을 1회 돌리기/)).toBeNull();
  expect(plays()).toEqual([]);

  isLineDead = false;
  await settled();
  start();
  await screen.findByText('당첨!');
  service.current.memory.clear();
  service.current.requests.length = 0;
});

test('a logout in another tab closes the question about a paid play, and frees the button', async () => {
  signInAs('linked@example.com');
  await renderStack('KavrinRun', KavrinRunScreen, undefined, { overlays: <PopupView /> });
  await screen.findByText(/포인트로/);
  start();
  await screen.findByText(/사용하여 룰렛을 1회 돌리기/);

  act(() => void store.dispatch(successLogoutAction()));
  await waitFor(() => expect(screen.queryByText(/사용하여 룰렛을 1회 돌리기/)).toBeNull());
  start();
  await screen.findByText('로그인이 필요한 서비스입니다.');
  expect(plays()).toEqual([]);
});
