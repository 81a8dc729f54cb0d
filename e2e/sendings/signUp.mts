/*
 * Lists the requests that a guest sends on the way to an account: the sign-up, and both halves of
 * the phone check. No entry names a member, so they run signed out. The two SMS entries share all
 * their steps and differ only in the request they are about.
 */
import type { Page } from 'playwright-core';

import type { Sending } from './sending';
import type { Service } from '../../service/server';
import { codeSentTo } from '../../service/sms';
import { field, press, signUp } from '../steps.mts';

const address = '/emailLogin';

/** Opens the form for members who have forgotten their ID, and verifies the phone number with the code from the SMS. */
async function verifyPhoneToFindID(page: Page, service: Service): Promise<void> {
  const phone = '01000000001';
  await press(page, '아이디 찾기');
  await field(page, '휴대전화 번호').fill(phone);
  await press(page, '인증번호 전송');
  // The timer shows that the code has been requested. `codeSentTo` is evaluated before `fill`
  // starts to wait, so without this line it could look for an SMS that doesn't exist yet.
  await page.getByRole('timer').waitFor();
  await field(page, '인증번호를 입력해주세요.').fill(codeSentTo(service, phone));
  await press(page, '인증하기');
}

export const signUpSendings: Sending[] = [
  {
    name: 'a sign-up',
    address: '/signupFirst',
    request: 'POST v7/app/auth/sign-up',
    perform: signUp,
    says: '가입이 완료되었습니다. 로그인하고 가입 축하 포인트 확인하세요~!',
  },
  {
    name: 'the request for an SMS code',
    address,
    request: 'POST v7/app/auth/phone/code',
    perform: verifyPhoneToFindID,
    says: '회원님이 가입하신 정보입니다.',
  },
  {
    name: 'the check of an SMS code',
    address,
    request: 'POST v7/app/auth/phone/verification',
    perform: verifyPhoneToFindID,
    says: '회원님이 가입하신 정보입니다.',
  },
];
