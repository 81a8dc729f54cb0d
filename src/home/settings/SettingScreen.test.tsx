/*
 * Checks which rows the settings screen shows to guests and to members, and which kind of update
 * `checkForUpdate` offers. Both depend on `versions`, from which the test service answers the
 * version request, and on the values in `storage`. These are reset before each test, together with
 * the login.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { successLogoutAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { store } from '@/shell/store';
import { answerWithData, createRoute, refuse } from '@service/http';
import { renderStack, topRoute, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { checkForUpdate } from './checkForUpdate';
import SettingScreen from './SettingScreen';

jest.mock('@/platform/device', () => ({ device: { appVersion: '8.3.3' } }));

/**
 * Read at each request, so a test can change it after the service has started. Undefined makes the
 * request fail.
 */
let versions: string[] | undefined;
runService({
  overrides: [
    createRoute('main', 'GET', 'v7/app/version', () =>
      versions ? answerWithData({ versions: versions.map((value) => ({ value })) }) : refuse(500, 'down'),
    ),
  ],
});
const events = watchEvents();

beforeEach(async () => {
  versions = ['8.0.0', '8.3.3'];
  store.dispatch(successLogoutAction());
  await storage.clear();
  await storage.setItem('app_version', '8.3.3');
});

const FOR_ALL = ['알림 설정', '이용약관', '개인정보 처리방침', '커뮤니티 이용규칙'];

// The flag can be a boolean or a string such as 'N', which must count as false although it is a
// truthy value.
test.each([
  [undefined, undefined, FOR_ALL],
  ['kakao@example.com', true, ['회원 정보 수정', ...FOR_ALL]],
  ['hong@example.com', false, ['회원 정보 수정', '비밀번호 변경', ...FOR_ALL]],
  ['hong@example.com', 'N', ['회원 정보 수정', '비밀번호 변경', ...FOR_ALL]],
])('the rows of %s, whose flag for a social login is %s', async (email, isSocialOnly, titles) => {
  if (email) signInAs(email, { isSocialOnly });
  await renderStack('Setting', SettingScreen, { from: 'mypage' });
  await screen.findByText('v.8.3.3');
  const rows = screen.getAllByRole('button');
  // Compare the count first, because the loop below would not notice a missing last row. The
  // default versions offer no update, so no update button is counted here.
  expect(rows).toHaveLength(titles.length);
  rows.forEach((row, index) => expect(row).toHaveTextContent(titles[index]!));

  fireEvent.press(screen.getByText('커뮤니티 이용규칙'));
  expect(topRoute()[0]).toBe('CommunityPolicy');
  expect(events()).toEqual([
    ['view_setting', { from: 'mypage' }],
    ['setting_click', { action: '커뮤니티 이용규칙' }],
  ]);
});

// The columns after the name are the listed versions, the announced version, the running release,
// the downloaded release and the expected update. In the first case 8.4.0 is above 8.3.3 and
// release 13 differs from 12, yet the result is 'store', because the store is checked first. With
// only one listed version there is no recommended one, so even an announced 9.0 offers nothing.
test.each([
  ['a higher recommended version', ['8.0.0', '8.4.0'], undefined, '12', '13', 'store'],
  ['a higher announced version', ['8.0.0', '8.3.3'], '8.4', '12', '12', 'store'],
  ['a downloaded release', ['8.0.0', '8.3.3'], undefined, '12', '13', 'restart'],
  ['the latest release running', ['8.0.0', '8.3.3'], '8.3.3', '12', '12', undefined],
  ['no release running', ['8.0.0', '8.3.3'], undefined, '', '13', undefined],
  ['a short list', ['9.0.0'], '9.0', '12', '13', undefined],
  ['a failing server', undefined, '9.0', '12', '13', undefined],
])('the update offered with %s', async (_, listed, announced, running, downloaded, update) => {
  versions = listed;
  await storage.setItem('current_codepush_version', running);
  await storage.setItem('latest_codepush_version', downloaded);
  expect((await checkForUpdate(announced)).update).toBe(update);
});
