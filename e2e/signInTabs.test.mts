/*
 * Checks that unsent input survives when a second browser tab changes who is signed in. The tabs
 * belong to one browser context and so share their storage, through which a login in one reaches
 * the other. Each entry in the table of forms brings its own functions to fill in, read and send,
 * and one loop runs the same sequence for all: fill in, read, expire, log in elsewhere, compare,
 * send. The last test does the reverse for a guest, whose sign-up stays open while a member logs
 * in.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp, VISITOR, whenLoaded } from './appPage.mts';
import { submitLogin } from './signIn.mts';
import {
  buttonWith,
  chooseInSheet,
  consultationForm,
  field,
  NEWCOMER,
  openAccountEdit,
  press,
  see,
  sendConsultation,
} from './steps.mts';
import { endSessions } from '../service/members';

/**
 * The new page comes from the context of the given one. A page of a new context would have its own
 * storage and notice nothing of the login. The address is resolved against the current one, which
 * keeps host and port.
 */
async function openTab(page: Page, address: string): Promise<Page> {
  const other = await page.context().newPage();
  await other.goto(new URL(address, page.url()).href);
  return other;
}

/** Forms that the user fills in in one browser tab: how to fill them in, how to read them, and how to send them. */
const FORMS: [
  name: string,
  address: string,
  fillIn: (page: Page) => Promise<unknown>,
  read: (page: Page) => Promise<unknown>,
  send: (page: Page) => Promise<unknown>,
][] = [
  [
    'the profile',
    '/mypage',
    async (page) => {
      await openAccountEdit(page);
      await field(page, '이름').fill('홍길순');
      await chooseInSheet(page, /거주지역/, '광주');
    },
    async (page) => [
      await field(page, '이름').inputValue(),
      await buttonWith(page, /거주지역/).getAttribute('aria-label'),
    ],
    async (page) => {
      await press(page, '수정하기');
      await see(page, '회원정보가 수정되었습니다.');
    },
  ],
  [
    'a consultation',
    '/car/1029',
    async (page) => {
      await press(page.frameLocator('iframe[title="차량 상세"]'), /상담/);
      const form = consultationForm(page);
      await form.getByRole('radio', { name: '리스' }).check();
      // The deposit appears only after the choice of '리스', so waiting for it makes sure that the
      // form has been rebuilt before the next choices.
      await see(form, '보증금');
      await form.locator('[name="colors"]').first().check();
      await press(form, '다음');
      await form.getByLabel('지역').selectOption('부산');
    },
    (page) =>
      consultationForm(page)
        .locator('#conditions :checked')
        .evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value)),
    async (page) => {
      // The server refuses the old token. The page then gets the new one from the app, and sends the form again.
      await sendConsultation(page);
      await see(page, '견적함');
    },
  ],
];

for (const [name, address, fillIn, read, send] of FORMS) {
  test(`if another browser tab notices that the session has expired, ${name} keeps its data`, async () => {
    const { page, service } = await openApp(address, MEMBER);
    await fillIn(page);
    // Taken from the form itself, not from the values typed, so the later comparison also covers
    // fields that were already filled in.
    const written = await read(page);
    const other = await openTab(page, '/mypage');
    await see(other, '길동');
    // The second tab has to finish its own requests first. One that was still under way when the
    // sessions end could open the login before the press does.
    await whenLoaded(other);
    endSessions(service);
    await press(other, '설정', '회원 정보 수정');
    // Nothing was pressed in the first tab. Its login opens because the other tab has found the
    // session expired.
    await field(page, '이메일을 입력해주세요.').waitFor();
    await submitLogin(other);
    // The login was submitted in the other tab only, yet the one above the form has to close as
    // well.
    await field(page, '이메일을 입력해주세요.').waitFor({ state: 'detached' });
    assert.deepEqual(await read(page), written);
    // Equal fields are not enough: the form must also still be sendable with the new login.
    await send(page);
  });
}

test('a sign-up keeps its data when a member logs in in another browser tab', async () => {
  const { page } = await openApp('/signupFirst', VISITOR);
  await field(page, '이메일').fill(NEWCOMER.email);
  await press(page, '중복 확인');
  await see(page, '사용 가능한 이메일입니다.');
  const other = await openTab(page, '/emailLogin');
  await submitLogin(other);
  await see(other, '로그인에 성공하였습니다.');
  // Makes sure that the member's token has reached the shared storage before the sign-up is used
  // again. Otherwise the checks below could pass before the login had any effect.
  await page.waitForFunction(() => localStorage.getItem('persist:root')?.includes('kavrin-member-1'));
  await field(page, '비밀번호').fill(NEWCOMER.password);
  // Besides the address, the result of its check has to survive, or the guest would have to repeat
  // it.
  assert.equal(await field(page, '이메일').inputValue(), NEWCOMER.email);
  await see(page, '사용 가능한 이메일입니다.');
});
