/*
 * Dispatches account actions to the app's store and checks what the sagas leave behind: state,
 * toasts and requests to a fake service. Most tests start as member 1, after a logout that removes
 * the former test's account data. The sagas run asynchronously, so the tests wait for a visible
 * result before they assert. Several tests dispatch two actions in one go, so that the second one
 * arrives while the request of the first is still open.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import { waitFor } from '@testing-library/react-native';

import * as navigation from '@/core/navigation/navigation';
import { successGuestLoginAction, successLogoutAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { Toast } from '@/ui/overlays/Toast';
import { createRoute, refuse } from '@service/http';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { signInAs } from '@test/signInAs';

import { handleModalShowAction } from './modalSlice';
import { clearPhoneDataAction } from './phone/authenticatePhoneSlice';
import { toAccountEditForm, toServerProfile } from './profile/profileRecord';
import * as userApi from './userApi';
import {
  requestGuestUserInfo,
  requestMarketingAgree,
  requestMarketingAgreeInfo,
  requestUserInfo,
  type UserInfo,
} from './userApi';
import * as user from './userSlice';

/**
 * The duplicate check fails with status 500 in all tests here, so a nickname is never reported as
 * free or taken.
 */
const service = runService({
  overrides: [createRoute('main', 'POST', 'v7/app/auth/check-duplicate', () => refuse(500, 'down'))],
});
jest.spyOn(navigation, 'navigationDispatch').mockReturnValue();
/**
 * The spy only records the calls; the real toast still runs.
 */
const toast = jest.spyOn(Toast, 'show');
const state = () => store.getState().user;
const dispatch = (...actions: UnknownAction[]) => actions.forEach((action) => store.dispatch(action));

// The logout has to come before the sign-in. It resets the user slice, including `savedProfiles`,
// which would otherwise replace profiles that a later test loads.
beforeEach(() => {
  toast.mockClear();
  service.current.requests.length = 0;
  dispatch(successLogoutAction(), clearPhoneDataAction());
  signInAs(1);
});

// Each row changes part of a basic profile and names only the form fields that matter for it. A
// `buy_count` of 0 gives the same empty choice as a missing one, while -1 is a real choice with
// its own label. 5 keeps its value but gets no label.
test.each<[Partial<UserInfo>, Partial<user.AccountEditForm>]>([
  [
    {},
    {
      name: '',
      birth: {},
      gender: { value: 'female', label: '여성' },
      residence: { value: '', label: '' },
      buyCount: { value: '', label: '' },
    },
  ],
  [{ birth_date: '1990-03-04' }, { birth: { value: '1990' } }],
  [{ location: '광주광역시' }, { residence: { value: '광주광역시', label: '광주' } }],
  [{ buy_count: -1 }, { buyCount: { value: -1, label: '없음' } }],
  [{ buy_count: 0 }, { buyCount: { value: '', label: '' } }],
  [{ buy_count: 5 }, { buyCount: { value: 5, label: '' } }],
  [{ nickname: null }, { nickname: '' }],
])('the profile %j fills the form with %j', (info, fields) => {
  const form = toAccountEditForm({ id_user: 1, email: 'a@b.kr', phone: '', nickname: '길동', ...info });
  // The form is compared with itself, overlaid with the expected fields. So only the fields in the
  // row can make this fail.
  expect(form).toEqual({ ...form, ...fields });
});

// Each row has a request and the action that closes its form. In the second row, the empty
// `password` is what counts as closing.
test.each([
  ['account edit', user.handleUserInfoDataLoadAction(), user.clearModifyUserAction()],
  [
    'password form',
    user.handleVerifyPasswordRequestAction({ password: '' }),
    user.setModifyUserAction({ password: '' }),
  ],
])('a reply that comes after the %s has closed does not reach the next form', async (_, request, closing) => {
  dispatch(request, closing);
  await waitFor(() => expect(service.current.requests).toHaveLength(1));
  await requestUserInfo(); // The reply to this request comes after the reply to `request`.
  // Without the cancellation, the first row would fill in the nickname and phone number, and the
  // second would set the error for a wrong password.
  expect(state()).toMatchObject({ user: { nickname: '' }, error: { password: false } });
  expect(store.getState().authenticatePhone.phoneAuth.phone).toBe('');
});

test('a refused password change is shown to the user, and stored without the passwords and the token', async () => {
  dispatch(user.handleModifyPasswordRequestAction({ prev_password: 'wrong12!', new_password: 'fresh456!' }));
  await waitFor(() => expect(toast).toHaveBeenCalledWith('비밀번호가 일치하지 않습니다.'));
  expect(state().userInfoModifyErrorData.response?.status).toBe(400);
  // The failure goes into the store, so it must be reduced first: the failed request itself
  // contains both passwords and the bearer token.
  expect(JSON.stringify(state())).not.toMatch(/wrong12|fresh456|kavrin-member/);
  expect(store.getState().auth.accessToken).toBe('kavrin-member-1');
});

test('a new number is not saved before it is verified', async () => {
  const profile = { name: '', nickname: '길동', location: '', buy_count: '', gender: 'male' } as const;
  dispatch(user.hanldeModifyUserInfoRequestAction({ ...profile, phone: '01099998888' }));
  await waitFor(() => expect(toast).toHaveBeenCalledWith('휴대전화 인증이 필요합니다.'));
  // Reads the profile from the server again, to prove that the old number is still stored there.
  expect((await requestUserInfo()).data.data?.phone).toBe('01000000001');
});

// Each row makes two changes in turn. In the first row the form stays open, so it still holds the
// first change. In the second it is closed and loaded again after each save, and the first change
// must come from `savedProfiles`.
test.each([
  { nickname: '새이름', isReopened: false },
  { nickname: '헌이름', isReopened: true },
])('a second change keeps the first one if the server is behind: %j', async ({ nickname, isReopened }) => {
  const reply = await requestUserInfo();
  // Every load now gets the reply from before the first change, like a server that is behind.
  const loading = jest.spyOn(userApi, 'requestUserInfo').mockResolvedValue(reply);
  dispatch(user.handleUserInfoDataLoadAction());
  for (const change of [{ nickname }, { birth: { value: '1990' } }]) {
    // The first round waits for the initial load. After a reopening, the second round waits for
    // the reload, because closing the form has set the flag to false.
    await waitFor(() => expect(state().isUserInfoDataFetched).toBe(true));
    // Otherwise the toast of the first save would satisfy the wait in the second round.
    toast.mockClear();
    dispatch(user.setModifyUserAction(change));
    const { phone } = store.getState().authenticatePhone.phoneAuth;
    dispatch(user.hanldeModifyUserInfoRequestAction(toServerProfile(state().user, phone)));
    await waitFor(() => expect(toast).toHaveBeenCalledWith('회원정보가 수정되었습니다.'));
    // The old reply equals the first entry of `savedProfiles`, which is the profile from before
    // the change. So the saga recognizes it as outdated and fills the form with the last entry.
    if (isReopened) dispatch(user.clearModifyUserAction(), user.handleUserInfoDataLoadAction());
  }
  await waitFor(() => expect(state().user).toMatchObject({ nickname, birth: { value: '1990' } }));
  // The mock also affects `requestUserInfo` in this test. It has to go before the last read, which
  // must reach the service. There the year 1990 has become the date 1990-01-01.
  loading.mockRestore();
  expect((await requestUserInfo()).data.data).toMatchObject({ nickname, birth_date: '1990-01-01' });
});

test('a form that opens while the profile is being saved shows the new profile', async () => {
  // Keeps the real function, which the mock below calls once the delay ends.
  const { requestModifyUserInfo } = userApi;
  let sendRequest = () => undefined as void;
  const delay = new Promise<void>((resolve) => (sendRequest = resolve));
  const saving = jest
    .spyOn(userApi, 'requestModifyUserInfo')
    .mockImplementation((profile) => delay.then(() => requestModifyUserInfo(profile)));
  const info = (await requestUserInfo()).data.data!;
  const profile = { ...toServerProfile(toAccountEditForm(info), info.phone!), nickname: '늦은이름' };
  // Closing the form does not cancel the save. The load that follows finds `isUserInfoModifying`
  // true and has to wait.
  dispatch(user.hanldeModifyUserInfoRequestAction(profile), user.clearModifyUserAction());
  dispatch(user.handleUserInfoDataLoadAction());
  // Gives a load that does not wait the time to fetch the old profile, before the save is let
  // through.
  await settled();
  sendRequest();
  await waitFor(() => expect(state().user.nickname).toBe('늦은이름'));
  saving.mockRestore();
});

test('a failed nickname check shows a message, and the typed nickname remains', async () => {
  const typed = { nickname: '새이름' };
  dispatch(user.setModifyUserAction(typed), user.handleDuplicateNicknameRequestAction(typed));
  await waitFor(() => expect(toast).toHaveBeenCalledWith('오류가 발생하였습니다.'));
  // Only a nickname that is taken clears the field. After any other failure the member can simply
  // try again.
  expect(state().user).toMatchObject({ ...typed, isNotDuplicateNickname: false });
});

test('a nickname check is ignored if the user has typed another nickname since', async () => {
  // The second payload has the key `nickname`, which makes the saga cancel the running check.
  dispatch(
    user.handleDuplicateNicknameRequestAction({ nickname: '새이름' }),
    user.setModifyUserAction({ nickname: '다른이름' }),
  );
  await settled();
  expect(state().user.nickname).toBe('다른이름');
});

test.each([
  [
    '비밀번호가 변경되었습니다. \n 다시 로그인 해주세요.',
    user.handleModifyPasswordRequestAction({ prev_password: 'drive123!', new_password: 'fresh456!' }),
  ],
  ['회원 탈퇴가 완료되었습니다.', user.handleUserInfoDeleteRequestAction()],
])('a double tap ends with %j', async (text, press) => {
  // Member 1 would not do here: the server refuses to delete that account, as a later test shows.
  signInAs(2);
  dispatch(press, press);
  await waitFor(() => expect(toast).toHaveBeenCalled());
  // Compares the complete list of calls, so a second toast from the second tap would fail the
  // test.
  expect(toast.mock.calls).toEqual([[text]]);
});

test("a member's marketing consent is stored and can be read again", async () => {
  await requestMarketingAgree({ sms: true });
  expect((await requestMarketingAgreeInfo()).data).toMatchObject({ data: { sms: true } });
});

test('if the server refuses to delete the account, the modal closes, a message appears, and the member stays signed in', async () => {
  dispatch(handleModalShowAction('isDeleteAccountShow'), user.handleUserInfoDeleteRequestAction());
  await waitFor(() => expect(store.getState().modal.isDeleteAccountShow).toBe(false));
  // The saga stores the refusal and clears it again right after it has closed the modal, so
  // nothing is left here.
  expect(state().userInfoDeleteErrorData).toEqual({});
  expect(store.getState().auth.accessToken).toBe('kavrin-member-1');
  expect(toast.mock.calls).toEqual([['운영 중인 카페가 있습니다.']]);
});

test("a member's bookmarks are removed from the store after a logout", async () => {
  dispatch(user.handleBookmarkedCarDataLoadAction());
  // Wait until there are cars. Otherwise the list would be empty at the end even if the logout
  // removed nothing.
  await waitFor(() => expect(state().bookmarkedCarData).not.toEqual([]));
  dispatch(successLogoutAction());
  expect(state().bookmarkedCarData).toEqual([]);
});

test.each([
  ['kavrin-guest-9001', { guest_info: { id_user_guest: 9001, phone: '01000009001', sign: '손님하나' } }],
  ['expired', { response: { status: 401 } }],
])("the guest's request has the token %s, and the member stays signed in", async (token, outcome) => {
  dispatch(successGuestLoginAction({ guestAccessToken: token }));
  // Turns a rejection into a value, so that one assertion covers both the loaded guest and the
  // 401.
  expect(await requestGuestUserInfo().catch((failure: unknown) => failure)).toMatchObject(outcome);
  expect(service.current.requests[0]?.headers['x-kvr-os']).toBeUndefined();
  expect(store.getState().auth.accessToken).toBe('kavrin-member-1');
});
