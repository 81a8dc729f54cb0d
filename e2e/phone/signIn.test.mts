/*
 * Signs members in by email, Kakao and Apple, and checks that the session, unfinished work and the
 * screen beneath survive it. Native sign-in modules are replaced at launch by functions that
 * return a fixed token, which the app then exchanges with the service. Success is read from two
 * signs: the login form disappears, and `auth/orvik-check` is answered. Several walks also feed
 * the app links or answers it did not ask for, and check that these alone change nothing.
 */
import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import { HOME, walk, walkOnAndroid, walkOnIos } from './driver/walk';
import { endSessions } from '../../service/members';

walk('a member signs in, and is still signed in after a restart', async (launch) => {
  const phone = await launch({ link: 'kavrin://emailLogin' });
  await phone.type('이메일을 입력해주세요.', 'hong@example.com');
  await phone.type('비밀번호를 입력해주세요.', 'abcd123!');
  await phone.tap({ role: 'button', name: '로그인' });
  await phone.seeNo('아이디 찾기');
  const { authorization } = (await phone.sent('auth/orvik-check')).headers;
  assert.match(String(authorization), /^Bearer .{10}/);

  // The log is emptied so that the header found below must come from a request made after the
  // restart.
  phone.service.requests.length = 0;
  await phone.restart();
  await phone.see(HOME);
  assert.equal(phone.shows('회원가입'), false);
  await phone.openLink('socialConnectionSetting');
  await phone.waitFor(() =>
    phone.service.requests.some(({ headers }) => headers.authorization === authorization),
  );
});

walk('a post is still there after the session has expired, but not for another member', async (launch) => {
  const editor = 'kavrin://community/write/1/13';
  const phone = await launch({ member: 'hong@example.com', link: editor });
  const signInAs = async (email: string, password: string) => {
    await phone.type('이메일을 입력해주세요.', email);
    await phone.type('비밀번호를 입력해주세요.', password);
    await phone.tap({ role: 'button', name: '로그인' });
    await phone.seeNo('아이디 찾기');
  };
  const write = async (text: string) => {
    await phone.type('제목', '새 글');
    await phone.type('내용', text);
    // Ending the sessions just before the post is submitted makes the submission itself run into
    // the expired session, which brings up the login form.
    endSessions(phone.service);
    await phone.tap('작성완료');
  };

  await write('오래 쓴 글');
  await signInAs('hong@example.com', 'abcd123!');
  // The text is not typed again, so the editor must have kept it through the login.
  await phone.tap('작성완료');
  await phone.waitFor(() =>
    phone
      .requests('v7/community/13', 'POST')
      .some(({ status, body }) => status === 200 && JSON.stringify(body).includes('오래 쓴 글')),
  );
  await phone.seeNo('작성완료');

  await phone.openLink(editor);
  await write('남의 글');
  await signInAs('member02@example.com', 'drive123!');
  // After another member's login the editor is closed, and reopening it must show an empty field.
  await phone.seeNo('작성완료');
  await phone.openLink(editor);
  await phone.see('작성완료');
  assert.equal(
    phone.findAll('내용').some(({ props }) => props.text),
    false,
  );
});

const LANDING = 'kavrin://login';

async function seeSignedIn(phone: Phone): Promise<void> {
  await phone.seeNo('이메일로 로그인');
  assert.equal((await phone.sent('auth/orvik-check')).status, 200);
}

walk("a member signs in with the token of Kakao's SDK", async (launch) => {
  const modules = { RNCKakaoUser: { login: async () => ({ accessToken: 'kakao-member' }) } };
  const phone = await launch({ link: LANDING, modules });
  await phone.tap('카카오톡으로 계속하기');
  await seeSignedIn(phone);
  // Kakao's SDK refuses a login if the app has not set its key before.
  assert.match(String(phone.calls('RNCKakaoCore', 'initializeKakaoSDK')[0]?.[0]), /^\w{32}$/);
  const notes = JSON.stringify(phone.calls('RNSentry', 'addBreadcrumb'));
  // The token reaches the server in the address, but the notes for error reports must have it
  // masked.
  assert.match(notes, /kakao\/kavrin\/login\?token=\*\*\*&state=/);
  assert.doesNotMatch(notes, /kakao-member/);
});

// `logins` holds the third argument of each expected call. A failure with `Unknown` is followed by
// a second try through the account, while `Cancelled` ends the attempt.
for (const [code, logins] of [
  ['Unknown', [false, true]],
  ['Cancelled', [false]],
] as const) {
  walk(
    `a login through KakaoTalk that ends with "${code}" is tried ${logins.length} times`,
    async (launch) => {
      const login = async (_terms: unknown, _prompts: unknown, isByAccount: boolean) => {
        // Only the login by account succeeds, so a member can get in only through the second try.
        if (isByAccount) return { accessToken: 'kakao-member' };
        throw Object.assign(new Error('KakaoTalk is installed but not connected to Kakao account.'), {
          code,
        });
      };
      const phone = await launch({ link: LANDING, modules: { RNCKakaoUser: { login } } });
      await phone.tap('카카오톡으로 계속하기');
      if (logins.length > 1) await seeSignedIn(phone);
      assert.deepEqual(
        phone.calls('RNCKakaoUser', 'login').map((args) => args[2]),
        logins,
      );
    },
  );
}

walkOnIos("a member signs in through Apple's sheet", async (launch) => {
  const requestAsync = async () => ({
    user: 'u',
    authorizationCode: 'apple-member',
    identityToken: 'apple-member',
  });
  const phone = await launch({ link: LANDING, modules: { ExpoAppleAuthentication: { requestAsync } } });
  await phone.tap('Apple로 계속하기');
  await seeSignedIn(phone);
});

walkOnAndroid(
  "a member logs in on Apple's page, but not with an answer for another device",
  async (launch) => {
    const phone = await launch({ link: LANDING });
    // Stands in for Apple's page: it takes the state the app put into the page's address and posts
    // back the one chosen by `readState`, with the same code and token each time. Only the state
    // therefore decides the outcome.
    async function answer(readState: (asked: string) => string): Promise<void> {
      await phone.tap('Apple로 계속하기');
      const page = await phone.page();
      const state = readState(new URL(page.source.url).searchParams.get('state')!);
      await page.post(`${new URLSearchParams({ state, code: 'apple-member', id_token: 'apple-member' })}`);
    }
    await answer(() => 'APP_myPage_another-device_null');
    await phone.see('Apple로 계속하기');
    // The foreign state is dropped before anything is sent to the service.
    assert.deepEqual(phone.requests('auth/sso/apple'), []);

    await answer((asked) => asked);
    await seeSignedIn(phone);
  },
);

const KAKAO_SIGN_ON = 'sso/kakao/kavrin/login';
const withKakao = (accessToken: string) => ({ RNCKakaoUser: { login: async () => ({ accessToken }) } });

walk("only Kakao's login can offer to connect an existing account, and no link", async (launch) => {
  const account = 'idUser=29&kavrinEmail=member29@example.com';
  // The link carries an account and address like those of a real offer, yet it must end at the
  // email login.
  const link = `kavrin://subscribeGuide?platform=KAKAO&email=driver.kakao@example.com&${account}`;
  const phone = await launch({ link, modules: withKakao('kakao-existing') });
  await phone.see('아이디 찾기');
  assert.equal(phone.shows('가입 안내'), false);

  await phone.openLink('login');
  await phone.tap('카카오톡으로 계속하기');
  await phone.see('member29@example.com');
  await phone.tap('카카오톡으로 연동하기');
  await phone.see('소셜 계정 연동 완료');
  // The single request belongs to the tap on 연동하기; neither the link nor the login alone connects
  // accounts.
  assert.equal(phone.requests('auth/sso/sync').length, 1);
});

walk("only Kakao's login can fill in the address of a sign-up, and no link", async (launch) => {
  const link = 'kavrin://signupFirst?platform=KAKAO&email=first.kakao@example.com';
  const phone = await launch({ link, modules: withKakao('kakao-new') });
  await phone.see('중복 확인');
  // The field exists but is empty, so the address in the link was ignored.
  assert.equal(phone.findAll('example@kavrin.com').at(-1)?.props.text, '');

  await phone.openLink('login');
  await phone.tap('카카오톡으로 계속하기');
  await phone.waitFor(() => phone.requests(KAKAO_SIGN_ON).length > 0);
  await phone.waitFor(() =>
    phone.findAll({ type: /TextInput/ }).some(({ props }) => props.text === 'first.kakao@example.com'),
  );
  // An address that comes from the login needs no check for duplicates, so that button is gone.
  assert.equal(phone.shows('중복 확인'), false);
});

walk('a link with a token asks for confirmation before it logs in', async (launch) => {
  const phone = await launch({ link: `${LANDING}?token=kakao-member` });
  // The `s` flag lets `.*` run across line breaks in the question.
  const question = /닉네임이 '노란말풍선'인 계정으로.*다른 사람의 계정일 수 있으니/s;
  await phone.see(question);
  await phone.tap('취소');
  await phone.seeNo(question);
  // The restart has no token in its link, so a question here would mean that the declined one had
  // been kept.
  await phone.restart({ link: LANDING });
  await phone.see('이메일로 로그인');
  assert.equal(phone.shows(question), false);
  assert.deepEqual(phone.requests('auth/orvik-check'), []);

  await phone.openLink('login?token=kakao-member.2');
  await phone.see(question);
  await phone.tap({ role: 'button', name: '로그인' });
  await seeSignedIn(phone);
});

walk(
  'a login from a screen that a push has opened above another login returns to that screen',
  async (launch) => {
    const phone = await launch({ link: 'kavrin://car/1029' });
    // This leaves a first login open above the car. The push then puts the post above it, and the
    // comment field opens a second login.
    await (await phone.page()).post({ target: 'login' });
    await phone.tapPush({ deeplink: 'kavrin://community/13/1132' });
    await phone.tap('댓글을 작성해 주세요');
    await phone.type('이메일을 입력해주세요.', 'hong@example.com');
    await phone.type('비밀번호를 입력해주세요.', 'abcd123!');
    await phone.tap({ role: 'button', name: '로그인' });
    // The comment field proves the return to the post; going back to the origin of the first login
    // would show the car.
    await phone.see('댓글 입력');
  },
);
