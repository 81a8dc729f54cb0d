/*
 * Resets passwords, signs up and edits a profile through the app's screens, then checks what the
 * screen shows and which requests the app sent. `verify` and `signIn` fill in the forms that
 * several walks share. The codes and passwords they type come from the SMS messages of the service
 * behind the phone, so a helper that reads an SMS must run after the step that sends it. Several
 * walks put a second screen above a form that is half done, to check that the two do not mix their
 * data.
 */
import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import { HOME, walk } from './driver/walk';
import { endSessions } from '../../service/members';
import { codeSentTo, lastSmsTo } from '../../service/sms';

const MEMBER = 'hong@example.com';
const NUMBER = '01000000001';
const POST = { deeplink: 'kavrin://community/13/1132' };

const PHONE_FIELD = { role: 'textbox', name: '휴대전화 번호' };
const numberOf = async (phone: Phone) => (await phone.see(PHONE_FIELD)).props.text;

async function verify(phone: Phone, number: string): Promise<void> {
  await phone.type(PHONE_FIELD, number);
  await phone.tap('인증번호 전송');
  // The argument is evaluated only now, after the tap has resolved. Read any earlier, it could not
  // be the code of this request.
  await phone.type('인증번호를 입력해주세요.', codeSentTo(phone.service, number));
  await phone.tap('인증하기');
}

/**
 * Takes the characters after "비밀번호는 " up to the next blank from the last SMS to `NUMBER`. The `!`
 * checks nothing at run time: if the last SMS has no such text, `exec` gives null and the index
 * throws.
 */
const passwordSentTo = (phone: Phone) => /비밀번호는 (\S+)/.exec(lastSmsTo(phone.service, NUMBER)!)![1]!;

async function signIn(phone: Phone, password: string): Promise<void> {
  await phone.type('이메일을 입력해주세요.', MEMBER);
  await phone.type('비밀번호를 입력해주세요.', password);
  await phone.tap({ role: 'button', name: '로그인' });
  await phone.seeNo('아이디 찾기');
}

walk('the changes of a profile survive an expired session and the reset of the password', async (launch) => {
  const phone = await launch({ member: MEMBER });
  await phone.see(HOME);
  await phone.openLink('mypage');
  await phone.tap('설정');
  await phone.tap('회원 정보 수정');
  await phone.see('서울');
  // The sessions end only once the form shows the saved region. The profile has loaded by then,
  // and saving is what meets the expired session.
  endSessions(phone.service);
  await phone.tap('수정하기');
  await phone.tap('비밀번호 찾기');
  await phone.type('이메일', MEMBER);
  // The field for the phone number is locked until the server has confirmed the e-mail address. The app asks for that
  // when the focus leaves the address.
  await phone.tap(PHONE_FIELD);
  // `some` looks through all the recorded requests, so one that failed or is still open does not
  // matter as long as another has succeeded.
  await phone.waitFor(() => phone.requests('verify-email').some(({ status }) => status === 200));
  await verify(phone, NUMBER);
  await phone.seeNo('휴대전화 번호');
  // The password is read before `signIn` starts. Until the reset form is gone, the last SMS could
  // still be the one with the code.
  await signIn(phone, passwordSentTo(phone));
  await phone.tap('변경하기');
  await phone.type('기존 비밀번호', 'half');
  await phone.goBack();
  await phone.seeNo('기존 비밀번호');
  await phone.type('이름', '홍길순');
  await phone.tap('수정하기');
  await phone.see('회원정보가 수정되었습니다.');
  // The earlier tap on the same button can have left a PUT too, so the last one counts. The
  // comparison is strict: the body must hold the unchanged fields as well as the new name, and
  // nothing else.
  assert.deepEqual(phone.requests('v7/app/user/info', 'PUT').at(-1)?.body, {
    phone: NUMBER,
    name: '홍길순',
    nickname: '길동',
    birth_date: '1986',
    location: '서울특별시',
    buy_count: 2,
    gender: 'male',
  });
});

walk(
  'the reset of a password accepts a phone number with a country code, and the whole SMS with the code',
  async (launch) => {
    const phone = await launch({ link: 'kavrin://emailLogin' });
    await phone.tap('비밀번호 찾기');
    await phone.type('이메일', `${MEMBER} `);
    await phone.tap('비밀번호 찾기');
    await phone.waitFor(() => phone.requests('verify-email').some(({ status }) => status === 200));
    // The number is wrapped in two invisible characters that set the direction of text. Without
    // them, the blank and the hyphens, and with 0 in place of +82, it reads 01000000001, which is
    // `NUMBER`. The next SMS is looked up under that form.
    await phone.type(PHONE_FIELD, '\u202a+82 10-0000-0001\u202c');
    await phone.tap('인증번호 전송');
    await phone.type('인증번호를 입력해주세요.', lastSmsTo(phone.service, NUMBER)!);
    await phone.tap('인증하기');
    await phone.seeNo('휴대전화 번호');
    await signIn(phone, `${passwordSentTo(phone)} `);
    await phone.see('변경하기');
  },
);

walk('a sign-up keeps its verified phone number while another screen verifies a number', async (launch) => {
  const phone = await launch({ link: 'kavrin://mypage' });
  await phone.tap('비회원 견적함');
  await phone.tap('회원가입');
  await verify(phone, '01012345678');
  await phone.see('인증이 완료되었습니다.');

  await phone.tapPush(POST);
  await phone.tap('댓글을 작성해 주세요');
  await phone.tap('아이디 찾기');
  await phone.see(PHONE_FIELD);
  assert.equal(phone.shows('인증이 완료되었습니다.'), false);
  await verify(phone, NUMBER);
  await phone.see(MEMBER);

  // Three screens lie above the sign-up: the found address, the login and the post. Each must be
  // visible before the next step back, or the step could act on a screen that is still changing.
  for (const screen of [MEMBER, '로그인', '댓글을 작성해 주세요']) {
    await phone.see(screen);
    await phone.goBack();
  }
  await phone.see('인증이 완료되었습니다.');
  assert.equal(await numberOf(phone), '01012345678');
});

walk('a cancelled sign-up leaves no data in the next one', async (launch) => {
  const phone = await launch({ link: 'kavrin://signupFirst' });
  await phone.type('이메일', 'mina@example.com');
  await phone.type('비밀번호', 'secret123!');
  await verify(phone, '01012345678');
  await phone.openLink('signupFirst');
  await phone.see('입력하신 내용이 삭제됩니다.');
  await phone.tap('확인');
  // `findAll` below is not awaited and takes the fields as they are, so the old form must be gone
  // first.
  await phone.waitFor(() => !phone.shows('인증이 완료되었습니다.'));
  const typed = phone.findAll({ role: 'textbox' }).map(({ props }) => props.text);
  assert.deepEqual(typed, ['', '', '', '', '']);
});

walk('a sign-up that the user has left while it was being sent opens no dialog later', async (launch) => {
  const phone = await launch({ link: 'kavrin://signupFirst' });
  await phone.type('이메일', 'mina@example.com');
  await phone.tap('중복 확인');
  for (const field of ['비밀번호', '비밀번호 확인']) await phone.type(field, 'secret123!');
  // A guest has used this number for consultations. The new member may take them over.
  await verify(phone, '01000009001');
  await phone.tap('약관 전체 동의');
  await phone.tap('다음');
  await phone.type('이름', '김민아');
  await phone.type('닉네임', '미나');
  await phone.tap('중복 확인');
  for (const choice of [/^출생 연도/, '1994', /^차량 구매 경험/, '없음']) await phone.tap(choice);
  // Replies to this request are held until `answer()` is called. The hold must be in place before
  // the tap that sends the form, so that the user can go back while the reply is still due.
  const answer = phone.holdReplies('guest/account');
  await phone.tap('완료');
  await phone.goBack();
  answer();
  await phone.tap('다음');
  await phone.see('완료');
  // `shows` looks just once. Returning to the last form first gives the released reply time to
  // have an effect.
  assert.equal(phone.shows('비회원 계정 연동 안내'), false);
});

walk('a phone number that another form verifies does not reset a password', async (launch) => {
  const phone = await launch({ link: 'kavrin://mypage' });
  await phone.tap('비회원 견적함');
  await phone.tap('비밀번호 찾기');
  await phone.see(PHONE_FIELD);
  await phone.tapPush(POST);
  await phone.tap('댓글을 작성해 주세요');
  await phone.tap('아이디 찾기');
  await verify(phone, NUMBER);
  await phone.see(MEMBER);
  // The reset form is still open below with its own phone field. Had it taken over the number
  // verified above it, a request would be listed here.
  assert.deepEqual(phone.requests('reset/password'), []);
});
