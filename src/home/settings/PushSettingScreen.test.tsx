/*
 * Runs the push settings screen against a test service and checks which switches are on and what a
 * press on them does. Each test first calls `open`, which signs in, fixes the permission of the
 * phone and waits until the screen is ready. It then empties the recorded toasts and requests, so
 * that the expectations cover only what the test's own presses caused.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Animated } from 'react-native';

import { pushMessaging } from '@/platform/push';
import { store } from '@/shell/store';
import { Toast } from '@/ui/overlays/Toast';
import { renderStack, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import PushSettingScreen from './PushSettingScreen';

jest.mock('@/platform/device', () => ({ device: { vibrateBriefly: () => undefined } }));

const service = runService();
const events = watchEvents();
// Without this, the animations of the switches would still run when a test ends.
const still = () => undefined;
jest.spyOn(Animated, 'spring').mockReturnValue({ start: still, stop: still, reset: still });
const toast = jest.spyOn(Toast, 'show').mockReturnValue();

const [GRANTED, DENIED] = [1, 0];
const MEMBER = 'hong@example.com';
const toggle = (name: string) => fireEvent.press(screen.getByRole('switch', { name }));
const switchesOn = () =>
  screen.queryAllByRole('switch', { checked: true }).map((item) => item.props.accessibilityLabel);
const posts = () =>
  service.current.requests.filter(({ method, role }) => method === 'POST' && role === 'main');

/**
 * A `member` of null means a guest. `permission` is the raw status that the push SDK would report.
 */
async function open(member: string | null, permission: number): Promise<void> {
  signInAs(member);
  jest.spyOn(pushMessaging, 'getPermissionStatus').mockResolvedValue(permission);
  await renderStack('AppPush', PushSettingScreen);
  await waitFor(() => expect(screen.getAllByRole('switch')).toHaveLength(5));
  // The permission arrives separately from the settings, so five visible switches don't prove that
  // it is in the store yet.
  await waitFor(() => expect(store.getState().permission.devicePermission).toBe(permission === GRANTED));
  toast.mockClear();
  service.current.requests.length = 0;
}

test('for guests only the notifications for everyone are on, and the other switches ask them to log in', async () => {
  await open(null, GRANTED);
  expect(switchesOn()).toEqual(['카브린 소식', '신차 등록']);
  ['활동', '관심 차량', 'SMS 알림'].forEach(toggle);
  // One toast for each of the three presses: the missing login is checked before the permission
  // and before the SMS popup.
  expect(toast.mock.calls).toEqual(Array(3).fill(['로그인 후 이용 가능합니다.']));
  expect(posts()).toEqual([]);
});

test.each(['카브린 소식', '신차 등록', '활동', '관심 차량'])(
  'while the phone allows no notifications, "%s" is off and its switch leads to the settings of the phone',
  async (name) => {
    await open(MEMBER, DENIED);
    // SMS needs no push permission, so its switch stays on.
    expect(switchesOn()).toEqual(['SMS 알림']);
    toggle(name);
    expect(await screen.findByText('알림 권한 설정')).toBeOnTheScreen();
    expect(posts()).toEqual([]);
  },
);

test('switching SMS notifications off needs a confirmation', async () => {
  await open(MEMBER, DENIED);
  toggle('SMS 알림');
  fireEvent.press(await screen.findByText('알림 유지'));
  toggle('SMS 알림');
  fireEvent.press(await screen.findByText('알림 끄기'));
  await waitFor(() => expect(switchesOn()).toEqual([]));
  // A single request after two presses shows that the first answer, which keeps the notifications,
  // sent nothing.
  expect(posts().map(({ body }) => body)).toEqual([expect.objectContaining({ sms_recv_agree: 'N' })]);
  expect(events()).toContainEqual(['push_setting_click', { action: 'SMS 알림 OFF' }]);
});
