/*
 * Checks the request functions of `authApi` against a running service, so a test covers both the
 * request and the service's answer. Sign-up records are tested on both sides of the local
 * validation, and the other tests follow a login, a token, a linked platform or a block through
 * the service's state. `signInAs` decides whose session the requests carry, so its place between
 * the calls matters.
 */
import { answerWithData, createRoute } from '@service/http';
import { membersOf } from '@service/members';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import {
  fetchSocialSyncAccount,
  fetchSocialSyncState,
  fetchSocialUserInfo,
  requestBlockUser,
  requestLogin,
  requestSignUp,
  requestSocialLoginSync,
  requestSocialLoginUnlink,
} from './authApi';
import type { SignUpRecord } from './types';

/**
 * This route answers with the body it receives. The sign-up tests can thus compare what has
 * arrived with the record that was passed in.
 */
const service = runService({
  overrides: [createRoute('main', 'POST', 'v7/app/auth/sign-up', ({ body }) => answerWithData(body))],
});

describe('a sign-up record', () => {
  const common = {
    sns_type: 1,
    email: 'a@b.kr',
    phone: '01012345678',
    nickname: '새차',
    buy_count: -1,
    location: '',
  };
  const person = { ...common, name: '김새차', birth_date: '1990', gender: 'other' };
  const kakao = { ...common, platform: 'KAKAO' };
  const MISSING = 'Check required params';
  const WRONG = 'Type error';

  // The first row shows that a Kakao record needs no name, birth date or gender, and that an empty
  // `location` and a `buy_count` of -1 pass.
  test.each([
    kakao,
    { ...person, platform: 'APPLE' },
    { ...person, password: 'abcd123!', is_new: false, id_user_guest: 0, device_type: 'ios' },
  ])('is sent as it is: %j', async (record) => {
    expect((await requestSignUp(record)).data.data).toEqual(record);
  });

  // Missing and mistyped values get different messages. For example, a `buy_count` of 0 counts as
  // missing, but the string '1' is a type error.
  test.each<[object, string]>([
    [{ ...kakao, buy_count: 0 }, MISSING],
    [{ ...common, platform: 'APPLE' }, MISSING],
    [{ ...person, platform: 'KAVRIN' }, MISSING],
    [person, MISSING],
    [{ ...kakao, location: undefined }, WRONG],
    [{ ...kakao, buy_count: '1' }, WRONG],
    [{ ...kakao, is_new: 'Y' }, WRONG],
    [{ ...kakao, id_user_guest: '9001' }, WRONG],
    [{ ...person, password: 'abcd123!', birth_date: 1990 }, WRONG],
  ])('is refused before sending: %j', async (record, message) => {
    // The cast lets wrong records through the compiler. The status is on the error itself; a
    // refusal by the service has it under `response`.
    await expect(requestSignUp(record as SignUpRecord)).rejects.toMatchObject({ status: 422, message });
  });
});

test.each([
  ['admin@example.com', { auth: 'admin' }],
  ['partner@example.com', { auth: 'expert' }],
  ['oldpw@example.com', { password_update_check: 'Y' }],
  ['paused@example.com', { id_user: 50 }],
  ['linked@example.com', { isSocialOnly: 'N', platform: ['KAVRIN', 'KAKAO', 'APPLE'] }],
  ['locked@example.com', { status: 317 }],
  ['gone@example.com', { status: 301 }],
  ['kakao@example.com', { status: 401 }],
])('the ready member %s signs in as the state says', async (email, outcome) => {
  // Both outcomes end up in `answer`: the login record after a success, the HTTP response after a
  // refusal. So one table can hold rows such as `auth: 'admin'` and `status: 317`.
  const answer = await requestLogin({ email, password: 'drive123!', sns_type: 1 }).then(
    (reply) => reply.data.data,
    (failure) => failure.response,
  );
  expect(answer).toMatchObject(outcome);
});

test('a one-time token works once', async () => {
  expect((await fetchSocialUserInfo('apple-member')).data.result).toMatchObject({
    id_user: 53,
    isSocialOnly: 'Y',
  });
  await expect(fetchSocialUserInfo('apple-member')).rejects.toMatchObject({ response: { status: 401 } });
});

test("nobody links an identity to another person's account", async () => {
  const body = 'email=driver.kakao@example.com&platform=KAKAO&idUser=21';
  await expect(requestSocialLoginSync(body)).rejects.toMatchObject({ response: { status: 400 } });
});

test('members can unlink their own platforms, except the one with which they signed up', async () => {
  // Member 52 has a valid session but names member 42, so the answer is 403. The same request
  // succeeds once 42 is signed in.
  signInAs(52);
  await expect(requestSocialLoginUnlink(42, 'APPLE')).rejects.toMatchObject({ response: { status: 403 } });
  signInAs(42);
  await requestSocialLoginUnlink(42, 'APPLE');
  expect((await fetchSocialSyncState(42)).data.result?.platformList).toEqual([
    { platform: 'KAVRIN', isSocialOnly: 'N' },
  ]);
  signInAs(52);
  await expect(requestSocialLoginUnlink(52, 'KAKAO')).rejects.toMatchObject({ response: { status: 400 } });
  // The refused request must leave the link in place.
  expect((await fetchSocialSyncAccount(52)).data.result).toEqual({
    email: 'kakao@example.com',
    platform: 'KAKAO',
  });
});

test("a blocked member joins the blocker's list once", async () => {
  signInAs(1);
  await requestBlockUser(7);
  await requestBlockUser(7);
  // The last request gives access to the service's state. The list already had 28, and blocking 7
  // twice adds a single entry.
  expect(membersOf(service.current.requests.at(-1)!)[0]?.blockedMemberIds).toEqual([28, 7]);
});
