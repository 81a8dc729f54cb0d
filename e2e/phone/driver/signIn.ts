import type { Phone } from './phone';

/** Fills the login that is open, as the member of most walks. */
export async function signIn(phone: Phone): Promise<void> {
  await phone.type('이메일을 입력해주세요.', 'hong@example.com');
  await phone.type('비밀번호를 입력해주세요.', 'abcd123!');
  await phone.tap({ role: 'button', name: '로그인' });
  await phone.seeNo('아이디 찾기');
}
