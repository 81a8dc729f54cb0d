import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Image } from 'react-native';

import { navigate, navigationRef } from '@/core/navigation/navigation';
import { successLoginAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { PopupView } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import { features } from '@service/features';
import { renderStack } from '@test/renderStack';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { sessionOf, signInAs } from '@test/signInAs';

import { fetchRunHistory } from './attendanceApi';
import KavrinRunScreen from './KavrinRunScreen';

let isLineDead = false;
/** What the server does before it carries out a play. */
let beforePlay: () => unknown;
const service = runService({
  overrides: features.map((route) => ({
    ...route,
    handle: async (request) => {
      if (route.path.endsWith('check')) await beforePlay();
      return isLineDead ? { isCutOff: true } : route.handle(request);
    },
  })),
});
// The preset's `Image.getSize` does not call back.
jest.spyOn(Image, 'getSize').mockImplementation();
const toast = jest.spyOn(Toast, 'show');

beforeEach(() => {
  beforePlay = () => undefined;
  toast.mockReset().mockReturnValue();
  service.current.memory.clear();
  service.current.requests.length = 0;
  signInAs('hong@example.com');
});

const open = () => renderStack('KavrinRun', KavrinRunScreen, undefined, { overlays: <PopupView /> });
const start = () => fireEvent.press(screen.getByRole('button', { name: '룰렛 돌리기' }));
const plays = () => service.current.requests.filter(({ method }) => method === 'POST').length;
const PRICE = /사용하여 룰렛을 1회 돌리기/;

test.each([
  ['since the screen was opened', true],
  ['since the free play was seen', false],
])('on a line that is dead %s, no price is named, and the free play stays', async (_, isDeadFirst) => {
  isLineDead = isDeadFirst;
  await open();
  await settled();
  isLineDead = true;
  start();
  await waitFor(() => expect(toast).toHaveBeenCalledWith('다시 한번 시도해주세요.'));
  expect(screen.queryByText(PRICE)).toBeNull();
  expect(plays()).toBe(0);

  isLineDead = false;
  await settled();
  start();
  await screen.findByText('당첨!');
});

test.each<[string, number, () => unknown]>([
  ['nothing', 1, () => undefined],
  ['an hour in the background', 0, () => jest.setSystemTime(Date.now() + 3_600_000)],
  ['another screen', 0, () => navigate('Setting')],
  ['another member', 0, () => store.dispatch(successLoginAction(sessionOf('linked@example.com')))],
])('a play that meets %s while the wheel turns is sent %i times', async (_, count, come) => {
  await open();
  await settled();
  jest.useFakeTimers();
  start();
  await settled();
  act(() => void come());
  await act(() => jest.advanceTimersByTimeAsync(1500));
  jest.useRealTimers();
  await settled();
  expect(plays()).toBe(count);
});

test('who comes back while the free play is under way is told the price of the next one', async () => {
  let carryOut: () => void;
  const isSent = new Promise<void>((resolve) => {
    beforePlay = () => {
      resolve();
      return new Promise<void>((goOn) => (carryOut = goOn));
    };
  });
  await open();
  await settled();
  start();
  await act(() => isSent);
  act(() => navigate('Setting'));
  act(() => navigationRef.goBack());
  start();
  // Whoever asked for the status now would find the free play.
  for (const _ of [1, 2]) await act(() => fetchRunHistory().then(() => undefined));
  await act(async () => carryOut());
  await screen.findByText(PRICE);
  expect(toast).toHaveBeenCalledWith(expect.stringMatching(/^\d+ P 당첨!$/));
  expect(plays()).toBe(1);
});
