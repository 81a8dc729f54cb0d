import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import FORBIDDEN_WORD_LIST from '@/accounts/forbiddenWords.json';
import * as eventLog from '@/core/analytics/eventLog';
import { apiClient } from '@/core/api/http';
import { store } from '@/shell/store';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import { actAndSettle, renderStack } from '@test/renderStack';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { signInAs } from '@test/signInAs';

import CafeCreateScreen from './CafeCreateScreen';
import { handleForumInfoDataSuccessAction } from '../forumSlice';

const service = runService();
jest.spyOn(eventLog, 'sendLogEvent').mockImplementation();
const toast = jest.spyOn(Toast, 'show');
const popup = jest.spyOn(Popup, 'show');
const get = jest.spyOn(apiClient, 'get');

const FREE = '사용 가능한 카페명입니다.';

const press = (name: string) => actAndSettle(() => fireEvent.press(screen.getByRole('button', { name })));
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

/** Waits until the screen has handled the answers to all its requests. */
const allAnswers = () => act(() => Promise.allSettled(get.mock.results.map(({ value }) => value)));

async function check(name: string): Promise<void> {
  type('카페 이름', name);
  await press('중복 확인');
  await allAnswers();
}

async function openNew(member = 'member02'): Promise<void> {
  signInAs(`${member}@example.com`);
  await renderStack('CafeCreate', CafeCreateScreen, { mode: 'create' });
}

async function openOwn(id: number, member: string, description = '소개'): Promise<void> {
  signInAs(`${member}@example.com`);
  store.dispatch(handleForumInfoDataSuccessAction({ id, title: '옛 이름', description }));
  await renderStack('CafeCreate', CafeCreateScreen, { mode: 'edit' });
  await settled();
}

beforeEach(() => jest.clearAllMocks());

test.each([
  ['새 모임 & #1', FREE, true],
  ['세차하는 사람들', '사용 중인 카페명입니다.', true],
  ['   ', '에러가 발생했습니다.', false],
  [FORBIDDEN_WORD_LIST[0]!, '사용할 수 없는 단어가 포함되어 있습니다.', false],
])('the check of "%s" says: %s', async (name, line, isFinal) => {
  await openNew();
  await check(name);
  expect(screen.getByText(line)).toBeTruthy();
  // If the request has failed, the user can check the same name again.
  expect(screen.getByRole('button', { name: '중복 확인', disabled: isFinal })).toBeTruthy();
});

test.each(['새 모임', '세차하는 사람들'])(
  'the answer on "%s" is ignored once another name is typed',
  async (name) => {
    await openNew();
    type('카페 이름', name);
    fireEvent.press(screen.getByRole('button', { name: '중복 확인' }));
    type('카페 이름', '다른 모임');
    expect(get).toHaveBeenCalledTimes(1);
    await allAnswers();
    expect(screen.queryByText(/카페명입니다/)).toBeNull();
    expect(screen.getByRole('button', { name: '중복 확인', disabled: false })).toBeTruthy();
  },
);

test('the grey button shows what is missing, and a member with five cafes can create no other one', async () => {
  await openNew('cafe');
  await press('카페 만들기');
  await check('여섯 번째');
  await press('카페 만들기');
  type('카페 소개', '소개');
  type('카페 이름', '여섯 번째 모임');
  await press('카페 만들기');
  expect(toast.mock.calls.flat()).toEqual([
    '카페 이름 중복 확인해주세요.',
    '모든 항목을 입력해주세요.',
    '카페 이름 중복 확인해주세요.',
  ]);

  await check('여섯 번째');
  await press('카페 만들기');
  await waitFor(() => expect(popup.mock.lastCall?.[0].title).toBe('카페 만들기 불가 안내'));
  expect(screen.getByDisplayValue('소개')).toBeTruthy();
});

test('a name that changed lately is locked, and an edit sends only what has changed', async () => {
  await openOwn(115, 'hong');
  expect(screen.getByText(/^4\/25자 +\(\*3개월마다 수정 가능, 변경 가능일 [\d.]{10}\)$/)).toBeTruthy();
  await press('카페명 수정 불가 안내');
  expect(popup.mock.lastCall?.[0].description).toBe('카페명은 3개월마다 수정 가능합니다.');
  await press('수정하기');
  expect(toast).toHaveBeenLastCalledWith('수정 사항이 없습니다.');

  type('카페 소개', '새 소개');
  await press('수정하기');
  await waitFor(() => expect(toast).toHaveBeenLastCalledWith('카페 정보가 수정되었습니다.'));
  expect(service.current.requests.findLast(({ method }) => method === 'PATCH')?.body).toEqual({
    description: '새 소개',
  });
  await allAnswers();
});

test('a cafe without an introduction needs one before it is renamed', async () => {
  await openOwn(101, 'member18', '');
  await check('새 세차 모임');
  await press('수정하기');
  expect(toast.mock.calls).toEqual([['모든 항목을 입력해주세요.']]);
});
