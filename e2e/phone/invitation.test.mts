/*
 * Walks through the form for invited friends: ask for an SMS code, enter it, give consent, and
 * submit. The two helpers perform the first steps, and verify builds on askForCode. The tests then
 * compare what the page shows with the requests that the phone has sent, so that a refused step
 * must also leave no registration behind.
 */
import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import { walk } from './driver/walk';
import { codeSentTo } from '../../service/sms';

const PHONE = { role: 'textbox', name: '휴대전화 번호를 입력해주세요.' };
const CODE = { role: 'textbox', name: '인증번호를 입력해주세요' };
const SUBMIT = '앱에서 포인트 사용하기';
const VERIFIED = '인증이 완료되었습니다';

const invitedBy = (code: string) => ({ link: `kavrin://invited-guest?referral=${code}` });
const registrations = (phone: Phone) => phone.requests('referral/register').map(({ body }) => body);

async function askForCode(phone: Phone, number: string): Promise<void> {
  await phone.type(PHONE, number);
  await phone.tap('인증번호 받기');
}

/**
 * Reads the code from the service for exactly this number. That has to come after askForCode,
 * since the code is looked up among the messages already sent.
 */
async function verify(phone: Phone, number: string): Promise<void> {
  await askForCode(phone, number);
  await phone.type(CODE, codeSentTo(phone.service, number));
  await phone.tap('인증하기');
  await phone.see(VERIFIED);
}

walk('the countdown for the SMS code ends at 0:00, and restarts for another number', async (launch) => {
  const phone = await launch(invitedBy('KVR0037B'));
  await phone.see('4,000P');
  await askForCode(phone, '010123456');
  await askForCode(phone, '05012345678');
  await phone.see('안심번호가 아닌 실제 휴대폰 번호를 입력해주세요.');
  // Neither the number with too few digits nor the one that starts with 050 may cause a request.
  assert.equal(phone.requests('phone/code').length, 0);
  await askForCode(phone, '01000000001');
  await phone.see('이미 가입된 휴대전화 번호입니다.');

  await askForCode(phone, '010-1234-5678');
  assert.ok(phone.shows('3:00'));
  // The number was typed with hyphens, but the request must contain the digits alone.
  assert.deepEqual(phone.requests('phone/code').at(-1)?.body, { phone: '01012345678', mode: 1 });
  // The countdown starts at 180 seconds, so 171 seconds later 9 are left. The next 20 seconds go
  // 11 beyond the end, where the display must stay at 0:00 and not become negative.
  await phone.wait(171_000);
  assert.ok(phone.shows('0:09'));
  await phone.wait(20_000);
  assert.ok(phone.shows('0:00'));
  await phone.tap('번호 변경');
  assert.equal(phone.shows(/^\d:\d\d$/), false);
  await askForCode(phone, '01087654321');
  assert.ok(phone.shows('3:00'));
});

walk('an invited friend is only registered with a verified phone number and with consent', async (launch) => {
  const phone = await launch(invitedBy('KVR0037B'));
  await verify(phone, '01012345678');
  await phone.tap(SUBMIT);
  await phone.tap({ role: 'checkbox' });
  await phone.tap('번호 변경');
  await phone.wait(2000);
  await phone.tap(SUBMIT);
  // The first attempt lacks consent. The second has consent, but changing the number has cancelled
  // the verification. Each attempt scrolls once and registers nobody.
  assert.deepEqual([registrations(phone), phone.commands('scrollTo').length], [[], 2]);

  // The checkbox isn't tapped again, so this also shows that the consent survives a change of
  // number.
  await verify(phone, '01087654321');
  await phone.tap(SUBMIT);
  assert.deepEqual(registrations(phone), [{ phone: '01087654321', code: 'KVR0037B' }]);
  assert.deepEqual(phone.openedOutside, ['http://s.kavrin.localhost:8080/app']);
});

walk('a phone number that another member has invited is refused, and the form is cleared', async (launch) => {
  const phone = await launch(invitedBy('KVR0185F'));
  await verify(phone, '01000007788');
  await phone.tap({ role: 'checkbox' });
  await phone.tap(SUBMIT);
  await phone.see('이미 초대받은 번호입니다. 다른 번호를 입력해주세요.');
  await phone.tap('확인');
  const texts = [PHONE, CODE].map((field) => phone.findAll(field)[0]?.props.text);
  // After the refusal both fields are empty, the sign of a verified number is gone, and no link
  // was opened outside the app.
  assert.deepEqual([texts, phone.shows(VERIFIED), phone.openedOutside], [['', ''], false, []]);
});

walk(
  'the page for invited friends reports an expired link, an inviter who has deleted the account, and the end of the event',
  async (launch) => {
    await (await launch(invitedBy('EXPIRED1'))).see('이 링크는 만료되었습니다.');

    const phone = await launch({
      ...invitedBy('GONE0001'),
      variables: { invited: { submit: { enabled: false } } },
    });
    await phone.see('선물이 도착했어요!');
    await phone.see('탈퇴자님이 보낸');
    await phone.see('친구 초대 이벤트 종료');
    assert.equal(phone.shows(PHONE), false);
  },
);
