/*
 * Tests the home screen's prompts through the real store and device storage: the entry ad, the two
 * password popups and the marketing sheet. Each test seeds storage, renders a prompt beside
 * `PopupView`, and then checks what is visible, stored or navigated to. The clock is fake and
 * starts at `NOW`, so time limits can be tested to the millisecond.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef, type ReactElement } from 'react';
import { Provider } from 'react-redux';

import * as navigation from '@/core/navigation/navigation';
import { successLoginAction, successLogoutAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { EntryAdPopup } from '@/integrations/ads/EntryAdPopup';
import { store } from '@/shell/store';
import type { BottomSheetHandle } from '@/ui/modals/BottomSheet';
import { PopupView } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import { sessionOf, signInAs } from '@test/signInAs';

import { HomeEntryAd } from './HomeEntryAd';
import { MarketingConsentSheet } from './MarketingConsentSheet';
import { usePasswordChangeReminder, useTemporaryPasswordNotice } from './passwordPrompts';
import { DAY } from './promptStorage';

jest.mock('@/integrations/ads/EntryAdPopup', () => ({ EntryAdPopup: jest.fn(() => null) }));
// Jest cannot load scripts on demand, so load this one first.
jest.mock('@/ui/screens/lazyScreen', () => ({
  // The factory returns the component itself, so the sheet's content renders without a loading
  // phase.
  lazyScreen: () => jest.requireActual('./MarketingOffer').default,
}));

/**
 * Months count from zero, so 2 is March. The toasts below therefore show 2026.03.05.
 */
const NOW = new Date(2026, 2, 5, 10).getTime();
const PASSWORD_CHANGE = ['User', { screen: 'ResetPassword' }];

/**
 * Even with 0 milliseconds this lets pending promises settle, such as the storage reads of the
 * prompts.
 */
const wait = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

/**
 * A null value leaves the key unset. Storage must be filled before the render, because prompts may
 * read it as soon as they mount.
 */
async function show(prompt: ReactElement, stored: Record<string, string | null> = {}): Promise<void> {
  for (const [key, text] of Object.entries(stored)) if (text !== null) await storage.setItem(key, text);
  render(
    <Provider store={store}>
      {prompt}
      <PopupView />
    </Provider>,
  );
  await wait();
}

/**
 * Hooks need a component to run in. It renders nothing, as `PopupView` draws the popups.
 */
function PasswordPrompts() {
  useTemporaryPasswordNotice();
  usePasswordChangeReminder();
  return null;
}

function signInWithOldPassword(): void {
  store.dispatch(successLoginAction(sessionOf(1, { nickname: '길동', needPasswordChange: true })));
}

let navigate: jest.SpyInstance;
beforeEach(async () => {
  jest.useFakeTimers({ now: NOW });
  // Spying again on a spied function returns the same spy, so `mockClear` is needed to drop the
  // calls of the previous test.
  navigate = jest.spyOn(navigation, 'navigate').mockReturnValue().mockClear();
  store.dispatch(successLogoutAction());
  await storage.clear();
});
afterEach(() => jest.useRealTimers());

test.each([
  [null, true],
  [String(NOW - 1), true],
  [String(NOW), false],
  ['soon', false],
])('if the ad is hidden until %s, it is requested: %s', async (expirationTime, isShow) => {
  // The props of the latest render of the mocked popup.
  const popup = () => jest.mocked(EntryAdPopup).mock.lastCall![0];
  await show(<HomeEntryAd />, { expirationTime });
  // The ad may appear 50 ms after the start, not at 49.
  await wait(49);
  expect(popup().isShow).toBe(false);
  await wait(1);
  expect(popup().isShow).toBe(isShow);
});

test.each([
  ['닫기', []],
  ['변경하기', [PASSWORD_CHANGE]],
])(
  'after a login with a temporary password a popup opens, and does not open again after "%s"',
  async (button, opened) => {
    await show(<PasswordPrompts />, { isTemporaryPassword: 'true' });
    // The popup opens only after the login.
    expect(screen.queryByText('비밀번호 변경')).toBeNull();
    // The new access token runs the effect again; for a guest it had returned before reading
    // storage.
    act(() => signInAs(1));
    await wait();
    press(button);
    expect(await storage.getItem('isTemporaryPassword')).toBe('false');
    expect(navigate.mock.calls).toEqual(opened);
  },
);

// The limit is strict: exactly seven days is still too early, and one millisecond more is enough.
// 'once' becomes NaN, for which the comparison is false, so the popup stays closed.
test.each([
  [null, true],
  [String(NOW - 7 * DAY - 1), true],
  [String(NOW - 7 * DAY), false],
  ['once', false],
])('if the reminder was postponed at %s, it opens: %s', async (passwordChangeRequestedDate, isShown) => {
  await show(<PasswordPrompts />, { passwordChangeRequestedDate });
  expect(screen.queryByText('비밀번호 변경 안내')).toBeNull();
  act(signInWithOldPassword);
  await wait();
  expect(screen.queryByText(/^길동 님의 소중한/) !== null).toBe(isShown);
});

test.each([
  ['N', false],
  ['Y', true],
])('the flag %s opens the reminder: %s, also without a nickname', async (needPasswordChange, isShown) => {
  // Without a nickname the description has no "… 님의" prefix, so it begins with the words matched
  // below.
  store.dispatch(successLoginAction(sessionOf(1, { nickname: null, needPasswordChange })));
  await show(<PasswordPrompts />);
  expect(screen.queryByText(/^소중한 개인정보보호/) !== null).toBe(isShown);
});

// The clock has not moved since the start, so postponing stores exactly `NOW`. Choosing the change
// stores nothing and only navigates.
test.each([
  ['다음에 변경', String(NOW), []],
  ['변경하기', null, [PASSWORD_CHANGE]],
])('the button "%s" of the reminder stores %s', async (button, stored, opened) => {
  signInWithOldPassword();
  await show(<PasswordPrompts />);
  press(button);
  expect(await storage.getItem('passwordChangeRequestedDate')).toBe(stored);
  expect(navigate.mock.calls).toEqual(opened);
});

const DECLINED = [
  '알겠습니다. 필요하실 때 알려드릴게요!\n(카브린 마케팅 정보 수신 거절 2026.03.05)',
  'check',
];
const AGREED = [
  '오늘부터 놓치지 않고 소식을 알려드릴게요\n(카브린 마케팅 정보 수신 동의 2026.03.05)',
  'check',
];

// The backdrop counts as a refusal and stores today's date. Agreeing removes the date, and the
// close button keeps the seeded one without a toast.
test.each([
  ['괜찮습니다', '2026.03.05', [DECLINED]],
  ['backdrop', '2026.03.05', [DECLINED]],
  ['네, 받을게요', null, [AGREED]],
  ['닫기', '2025.01.01', []],
])('"%s" closes the marketing sheet, and the stored date is then %s', async (control, stored, toasts) => {
  const toast = jest.spyOn(Toast, 'show').mockClear();
  const sheet = createRef<BottomSheetHandle>();
  await show(<MarketingConsentSheet ref={sheet} />, { marketingRejectDate: '2025.01.01' });
  expect(screen.queryByText('할인 정보')).toBeNull();
  act(() => sheet.current!.open());
  await wait(800);
  // 'backdrop' is a test ID, while the other controls are found by their button names.
  fireEvent.press(screen.queryByTestId(control) ?? screen.getByRole('button', { name: control }));
  await wait(1000);
  expect(screen.queryByText('할인 정보')).toBeNull();
  expect(await storage.getItem('marketingRejectDate')).toBe(stored);
  expect(toast.mock.calls).toEqual(toasts);
});
