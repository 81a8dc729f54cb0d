/*
 * Plays one long story in a single browser: two accounts take turns in two tabs, through expired
 * sessions, logouts, a failing server and a late answer. The steps build on each other, since
 * drafts, open screens and the signed-in account carry over, so their order can't be changed. `as`
 * runs a step for one person and then searches both tabs for anything that belongs to the other.
 * At the end the request log of the service is searched in the same way, and for texts that were
 * lost or sent twice.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp } from './appPage.mts';
import { MISBEHAVIOURS, createMisbehavingServers } from './misbehavingServers';
import { until } from './patience.mts';
import { expireSessionAndPress, signInAgain, submitLogin } from './signIn.mts';
import {
  button,
  buttonWith,
  chooseInSheet,
  consultationForm,
  field,
  logOut,
  openAccountEdit,
  press,
  see,
  setTabHidden,
  selectTab,
  submitPost,
} from './steps.mts';
import { stored } from './tour.mts';
import { endSessions } from '../service/members';
import type { LoggedRequest } from '../service/server';

/**
 * `own` is searched for in tabs and requests, so it must not match anything that the other person
 * may rightly see.
 */
type Person = {
  account: [email: string, password: string];
  token: RegExp;
  /**
   * Matches everything that only this person may see: data of the account, and all texts that the test writes as this
   * person.
   */
  own: RegExp;
};

/**
 * The lookahead keeps member 1 from matching a longer number such as `kavrin-member-12`.
 */
const GILDONG: Person = {
  account: ['hong@example.com', 'abcd123!'],
  token: /kavrin-member-1(?!\d)/,
  own: /길동의 |18,850|42,000km|매칭 3건/,
};
/**
 * The lookbehind skips amounts that only end in the same digits: `16,040` doesn't match, `6,040P`
 * does.
 */
const DUAI: Person = {
  account: ['member02@example.com', 'drive123!'],
  token: /kavrin-member-2(?!\d)/,
  own: /두아이의 |(?<![\d,])6,040/,
};
const otherThan = (person: Person) => (person === GILDONG ? DUAI : GILDONG);

/** Screens with the text that each of the two people sees there. */
const OWN_SCREENS: [address: string, ofGildong: string, ofDuai: string | RegExp][] = [
  ['/estimates', '매칭 3건', '아직 견적 신청 이력이 없습니다.'],
  ['/myCarPrice', '42,000km', /^두아이아빠님의/],
  ['/kavrinRun', '18,850', '6,040'],
  ['/invite', '9,000P', '0P'],
];

/** Returns everything in a browser tab, visible or covered: texts, inputs, hosted pages, and the browser's storage. */
async function readTab(tab: Page): Promise<string> {
  // `textContent` includes covered and hidden elements but not what was typed into fields, so the
  // values are read separately. `frames` covers the page itself and the hosted pages in it.
  const documents = tab
    .frames()
    .map((frame) =>
      frame.evaluate(() => [
        location.href,
        document.body.textContent,
        ...[...document.querySelectorAll('input, textarea')].map(
          (input) => (input as HTMLInputElement).value,
        ),
      ]),
    );
  // Drafts stay in the storage until their author signs in again. Nobody else's editor reads them, so leave them out.
  const kept = tab.evaluate(() => Object.entries(localStorage).filter(([key]) => !key.startsWith('draft/')));
  return JSON.stringify([await Promise.all(documents), await kept]);
}

/**
 * Korean text in an address is percent-encoded and has to be decoded before the patterns can
 * match.
 */
const textOf = ({ url, body }: LoggedRequest) =>
  decodeURIComponent(url.search) + (Buffer.isBuffer(body) ? body.toString() : JSON.stringify(body));

/**
 * Two people use the app in the same browser, one after the other. When a session has expired, the login opens above the
 * current screen. If the same member signs in again, everything is as before. If another member signs in, no browser tab
 * may show anything of the previous one. A post that was not sent is there again when its author returns.
 */
test('two people share a browser with two tabs, and neither loses texts or sees data of the other', async () => {
  const servers = createMisbehavingServers();
  const { page: one, service } = await openApp('/home', {
    stored,
    member: GILDONG.account[0],
    overrides: servers.overrides,
  });
  const two = await one.context().newPage();
  const open = (tab: Page, address: string) => tab.goto(new URL(address, one.url()).href);
  await open(two, '/community/topic/all');
  await setTabHidden(two, true);

  async function turnTo(tab: Page): Promise<void> {
    // Hides one tab before showing the other, so that the app never finds both visible.
    await setTabHidden(tab === one ? two : one, true);
    await setTabHidden(tab, false);
  }

  async function findNothingOf({ own }: Person, tab: Page): Promise<void> {
    // Declared outside the check, so that the error message can quote the last text read, with up
    // to 60 characters on either side of the match.
    let text: string | undefined;
    await until(
      async () => {
        // A page can't be read while it is loading. Try again then.
        text = await readTab(tab).catch(() => undefined);
        return text !== undefined && !own.test(text);
      },
      () => `${tab.url()} has ${text?.match(new RegExp(`.{0,60}(${own.source}).{0,60}`))?.[0]}`,
    );
  }

  /** Does something as one of the two people. After that, neither tab may contain anything of the other person. */
  async function as(person: Person, doing: string, work: () => Promise<unknown>): Promise<void> {
    try {
      await work();
      for (const tab of [one, two]) await findNothingOf(otherThan(person), tab);
    } catch (cause) {
      // The steps use the same helpers again and again, so the error has to say whose step failed.
      // The original one is kept as the cause.
      throw new Error(`${person.account[0]} ${doing}: ${String(cause)}`, { cause });
    }
  }

  const openPost = (tab: Page) => press(tab, /장모님이/);
  const beginPost = (tab: Page) => chooseInSheet(tab, '글쓰기', /자유주제/);

  await as(GILDONG, 'begins a comment, reads elsewhere, and finds it again', async () => {
    await openPost(one);
    await field(one, '댓글 입력').fill('길동의 댓글');
    // Leaves the comment unsent on purpose. It has to survive the visits to other screens here,
    // and the expired session two steps later.
    await press(one, '뒤로 가기');
    await selectTab(one, '마이페이지');
    await press(one, /견적함/);
    await see(one, '매칭 3건');
    await press(one, '뒤로 가기');
    await selectTab(one, '홈');
    await openPost(one);
    assert.equal(await field(one, '댓글 입력').inputValue(), '길동의 댓글');
  });

  await as(GILDONG, 'looks around in the other tab, and begins a post there', async () => {
    await turnTo(two);
    for (const [address, own] of OWN_SCREENS) {
      await open(two, address);
      await see(two, own);
    }
    await open(two, '/community/topic/all');
    await beginPost(two);
    await field(two, '제목').fill('길동의 글');
    await field(two, '내용').fill('길동의 하루');
  });

  await as(
    GILDONG,
    'signs in again after the session has expired, and loses nothing in either tab',
    async () => {
      await turnTo(one);
      await expireSessionAndPress(one, service, '댓글 등록');
      await signInAgain(one, ...GILDONG.account);
      assert.equal(await field(one, '댓글 입력').inputValue(), '길동의 댓글');
      await press(one, '댓글 등록');
      await see(one, '댓글이 작성되었습니다.');
      await field(two, '제목').waitFor();
      // The login happened in the first tab. The editor in the second must still hold its text,
      // although that tab was hidden all the while.
      assert.equal(await field(two, '내용').inputValue(), '길동의 하루');
    },
  );

  await as(GILDONG, 'reads the points, and fills in the form for a consultation', async () => {
    await press(one, '뒤로 가기');
    await selectTab(one, '마이페이지');
    await press(one, /나의 포인트/);
    await see(one, '18,850P');
    await press(one, '구매상담');
    const form = consultationForm(one);
    for (const car of [/^기아$/, /^EV6/, /^롱레인지 에어/]) await buttonWith(form, car).first().click();
    await press(form, '다음');
    await form.getByLabel('이름').fill('길동의 이름');
    await form.getByRole('checkbox', { name: /동의합니다/ }).check();
  });

  await as(
    DUAI,
    'signs in at the login that opens over it, and finds other points in place of it all',
    async () => {
      // The form is complete when the session ends, so sending it opens the login. This time the
      // other person signs in, and the name in the form has to disappear with the rest.
      endSessions(service);
      await press(consultationForm(one), '상담 신청하기');
      await signInAgain(one, ...DUAI.account);
      // The points screen was open below the consultation. It has to load again for the new
      // account instead of showing `18,850P`.
      await see(one, '6,040P');
      await one.goBack();
      await see(one, '두아이아빠');
    },
  );

  await as(DUAI, 'is offered no post, begins one, and looks around', async () => {
    await turnTo(two);
    await beginPost(two);
    await field(two, '제목').fill('두아이의 글');
    // Leaves a draft by the second person behind. The first person's draft must still be intact
    // when that author returns.
    await press(two, '뒤로 가기', '나가기');
    for (const [address, , own] of OWN_SCREENS) {
      await open(two, address);
      await see(two, own);
    }
  });

  await as(DUAI, 'sends a comment again that a failing server has refused', async () => {
    await open(two, '/home');
    await openPost(two);
    await field(two, '댓글 입력').fill('두아이의 댓글');
    servers.trouble = MISBEHAVIOURS['fail with 500'];
    await press(two, '댓글 등록');
    // The failure has to be in the log before the trouble is switched off. Otherwise the first
    // attempt could still succeed, and the second tap would send the comment twice.
    await service.waitFor(({ status, url }) => status === 500 && url.pathname.endsWith('/comment'));
    servers.trouble = undefined;
    await press(two, '댓글 등록');
    await see(two, '댓글이 작성되었습니다.');
    await press(two, '뒤로 가기');
  });

  await as(DUAI, 'changes the profile', async () => {
    await selectTab(two, '마이페이지');
    await openAccountEdit(two);
    await field(two, '이름').fill('두아이의 이름');
    await press(two, '수정하기');
    await see(two, '회원정보가 수정되었습니다.');
    await press(two, '뒤로 가기', '뒤로 가기');
  });

  await as(GILDONG, 'signs in after a logout, and goes on with the post', async () => {
    await logOut(two);
    await press(two, '로그인');
    await submitLogin(two, ...GILDONG.account);
    await selectTab(two, '커뮤니티');
    await beginPost(two);
    await press(two, '이어서 작성');
    // The second person has begun a post in the same tab since then, so this title shows that
    // drafts are kept apart by author.
    assert.equal(await field(two, '제목').inputValue(), '길동의 글');
    await submitPost(two);
    await button(two, '게시글 메뉴').waitFor();
  });

  await as(DUAI, 'signs in before an answer for the former member has come', async () => {
    // The executor of a promise runs at once, so the real function is in place before anyone can
    // call this. The first value only satisfies the type checker.
    let letThrough = () => undefined as void;
    const isOver = new Promise<void>((resolve) => (letThrough = resolve));
    servers.trouble = async (answer) => {
      const reply = await answer();
      // Holds back only answers that contain a list of estimates. Everything else passes, or the
      // login in the other tab would be stuck too.
      if (JSON.stringify(reply.body)?.includes('id_request')) await isOver;
      return reply;
    };
    // Starts listening before the taps, since a request that is sent earlier would be missed.
    const asked = two.waitForRequest(/car\/request/);
    await press(two, '뒤로 가기');
    await selectTab(two, '마이페이지');
    await press(two, /견적함/);
    const request = await asked;
    await turnTo(one);
    await open(one, '/emailLogin');
    await submitLogin(one, ...DUAI.account);
    await see(one, '로그인에 성공하였습니다.');
    // The answer for the first person arrives only now, when the second is signed in. The check at
    // the end of `as` then finds out whether the app has shown it.
    letThrough();
    await request.response();
    await see(two, '두아이아빠');
  });

  for (const person of [GILDONG, DUAI]) {
    const ofOther = service.requests.filter(
      (request) =>
        person.token.test(`${request.headers.authorization} ${request.query.get('token')}`) &&
        otherThan(person).own.test(textOf(request)),
    );
    assert.deepEqual(ofOther, []);
  }
  for (const text of ['길동의 댓글', '길동의 하루', '두아이의 댓글']) {
    const sent = service.requests.filter(
      (request) =>
        request.method === 'POST' &&
        request.status === 200 &&
        !request.url.pathname.endsWith('/temp') &&
        textOf(request).includes(text),
    );
    // Zero would be a lost text, two a duplicate. Refused attempts don't count because of their
    // status, nor do the posts to `/temp`.
    assert.equal(sent.length, 1, text);
  }
});
