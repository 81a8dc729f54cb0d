import type { Phone } from './phone';

/** Fills in the open login, and sends it. The default is the member that most tests use. */
export async function signIn(phone: Phone, email = 'hong@example.com', password = 'abcd123!'): Promise<void> {
  await phone.type('이메일을 입력해주세요.', email);
  await phone.type('비밀번호를 입력해주세요.', password);
  await phone.tap({ role: 'button', name: '로그인' });
  await phone.seeNo('아이디 찾기');
}
