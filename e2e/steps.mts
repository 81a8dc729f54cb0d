import type { Frame, FrameLocator, Locator, Page } from 'playwright-core';
import sharp from 'sharp';

import { createStoredSession } from '../scripts/storedSession';
import type { Service } from '../service/server';
import { codeSentTo } from '../service/sms';

type Name = string | RegExp;
/** The app, a part of it, or a page that it hosts. */
type Place = Page | Frame | Locator | FrameLocator;

export const button = (place: Place, name: Name) => place.getByRole('button', { name, exact: true }).last();
/** Every button whose name contains the text. */
export const buttonWith = (place: Place, name: Name) => place.getByRole('button', { name });
export const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true }).last();

export const see = (place: Place, text: Name) =>
  place.getByText(text, { exact: true }).filter({ visible: true }).last().waitFor();

/** What scrolls on a screen with a long list: its first rows show before the whole has its height. */
export const findScroller = (page: Page) =>
  page.waitForFunction(() =>
    [...document.querySelectorAll('div')]
      .filter(({ clientHeight, scrollHeight }) => clientHeight > 0 && scrollHeight > 2 * clientHeight)
      .at(-1)!,
  );

export async function press(place: Place, ...names: Name[]): Promise<void> {
  for (const name of names) await button(place, name).click();
}

export const showTab = (page: Page, name: string) =>
  page.getByRole('tab', { name, exact: true }).last().click();

export const confirm = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name, exact: true }).click();

/** Opens a sheet, and taps its rows until it closes. */
export async function choose(page: Page, opener: Name, ...rows: Name[]): Promise<void> {
  await page.getByRole('button', { name: opener }).first().click();
  const sheet = page.getByRole('dialog');
  for (const name of rows)
    await sheet.getByRole('button', { name }).or(sheet.getByRole('radio', { name })).last().click();
  await sheet.waitFor({ state: 'detached' });
}

/** The car's page in front. */
export const carPage = (page: Page) =>
  page.locator('iframe[title="차량 상세"]:visible').last().contentFrame();

export const consultationForm = (page: Page) => page.frameLocator('iframe[title="구매 상담"]');

/** What the same member does on another device. */
export async function sendFromElsewhere(
  { port }: Service,
  member: string,
  method: string,
  path: string,
  body: object,
): Promise<void> {
  const { accessToken } = JSON.parse(JSON.parse(await createStoredSession(port, member)).auth);
  const answer = await fetch(`http://127.0.0.1:${port}${path}`, {
    method,
    headers: {
      'content-type': 'application/json',
      'x-stand-in-host': 'api',
      authorization: `Bearer ${accessToken}`,
    },
    body: JSON.stringify(body),
  });
  if (!answer.ok) throw new Error(`The service refuses ${path}: ${answer.status}`);
}

/** A phone shows one tab at a time, and tells the other that it is hidden. */
export const setHidden = (tab: Page, isHidden: boolean) =>
  tab.evaluate((hidden) => {
    if (hidden) Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true });
    else Reflect.deleteProperty(document, 'visibilityState');
    document.dispatchEvent(new Event('visibilitychange'));
  }, isHidden);

// Accounts

export const NEWCOMER = { email: 'mina@example.com', password: 'secret123!', nickname: '미나' };

export async function takeNickname(page: Page, nickname: string): Promise<void> {
  await field(page, '닉네임').fill(nickname);
  await press(page, '중복 확인');
  await see(page, '사용 가능한 닉네임입니다.');
}

/** Both pages of the sign-up, filled in by `NEWCOMER`. */
export async function signUp(page: Page, service: Service): Promise<void> {
  const phone = '01012345678';
  await field(page, '이메일').fill(NEWCOMER.email);
  await press(page, '중복 확인');
  await see(page, '사용 가능한 이메일입니다.');
  await field(page, '비밀번호').fill(NEWCOMER.password);
  await field(page, '비밀번호 확인').fill(NEWCOMER.password);
  await field(page, '휴대전화 번호').fill(phone);
  await press(page, '인증번호 전송');
  await page.getByRole('timer').waitFor();
  await field(page, '인증번호를 입력해주세요.').fill(codeSentTo(service, phone));
  await press(page, '인증하기');
  await page.getByRole('checkbox', { name: '약관 전체 동의' }).click();
  await press(page, '다음');
  await field(page, '이름').fill('김민아');
  await takeNickname(page, NEWCOMER.nickname);
  await choose(page, /출생 연도/, '1994');
  await choose(page, /차량 구매 경험/, '없음');
  await page.getByRole('radio', { name: '여성' }).click();
  await press(page, '완료');
}

/** From my page. */
export async function openAccountEdit(page: Page): Promise<void> {
  await press(page, '설정', '회원 정보 수정');
  await page.getByRole('button', { name: /^출생 연도, \d{4}/ }).waitFor();
}

export async function logOut(page: Page): Promise<void> {
  await showTab(page, '마이페이지');
  await openAccountEdit(page);
  await press(page, '로그아웃');
  await button(page, '비회원 견적함').waitFor();
}

// Estimates

export async function priceForSixtyMonths(page: Page, tab: string, payment: Name): Promise<void> {
  await showTab(page, tab);
  await button(page, `${tab} 견적 계산하기`).waitFor();
  await page.getByRole('radio', { name: '60개월' }).click();
  await press(page, `${tab} 견적 계산하기`);
  await page.getByText(payment).filter({ visible: true }).first().waitFor();
}

export const GUEST = { phone: '01012345678', password: '2580' };

/** In the consultation form, whose number is filled in. */
export async function proveGuestNumber(page: Page, service: Service, phone = GUEST.phone): Promise<void> {
  const form = consultationForm(page);
  await press(form, '인증번호 받기');
  await form.getByLabel('인증번호').waitFor();
  await form.getByLabel('인증번호').fill(codeSentTo(service, phone));
  await form.getByLabel('인증번호').press('Enter');
  await see(form, '인증이 완료되었어요.');
  await form.getByLabel('견적함 비밀번호').fill(GUEST.password);
}

/** Sends the consultation form, and goes on to the estimate box. */
export async function sendConsultation(page: Page): Promise<void> {
  const form = consultationForm(page);
  await form.getByRole('checkbox', { name: /동의합니다/ }).check();
  await press(form, '상담 신청하기', '견적함 보기');
}

// The own car's price

/** In the plate form, for the first time. */
export async function lookUpPlate(page: Page, plate: string): Promise<void> {
  await field(page, '차량번호').fill(plate);
  await press(page, '시세 조회하기', '개인정보 제 3자 제공 동의');
  await page.keyboard.press('Escape');
  await press(page, '동의하고 시작하기');
  await page.getByTestId('price-chart').waitFor();
  // The back button would close the loading sign.
  await page.getByRole('progressbar').waitFor({ state: 'detached' });
}

// Posts and cafes

/** Each photo is a little higher than the one before. */
export async function pickPhotos(page: Page, opener: Name, count: number): Promise<void> {
  const photos = Array.from({ length: count }, async (_, index) => {
    const create = { width: 600, height: 300 + 60 * index, channels: 3, background: '#4a90d9' } as const;
    return {
      name: `${index}.png`,
      mimeType: 'image/png',
      buffer: await sharp({ create }).png().toBuffer(),
    };
  });
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, opener).click()]);
  await chooser.setFiles(await Promise.all(photos));
}

/** The label turns red when the form is complete and its photos are uploaded. */
async function untilComplete(page: Page, label: string): Promise<void> {
  const text = await page.getByText(label).elementHandle();
  await page.waitForFunction((node) => getComputedStyle(node!).color === 'rgb(239, 51, 51)', text);
}

export async function submitPost(page: Page, label = '작성완료'): Promise<void> {
  await untilComplete(page, label);
  await press(page, label);
}

export const chooseCar = (page: Page, grade = /노블레스/) =>
  choose(page, '차량 선택', /^기아/, /^K5/, /^2024/, grade);

export const rate = (page: Page, label: string) => page.getByRole('radio', { name: `${label} 4점` }).click();

export const LONG_TEXT = '오래 타 보고 적습니다. '.repeat(8);

/** All of an owner's review or a test drive's, except its verdict. */
export async function fillLongReview(page: Page, price: string, lastItem: string): Promise<void> {
  await chooseCar(page);
  await field(page, price).fill('32000000');
  await pickPhotos(page, /3장 이상/, 3);
  for (const item of ['성능', '디자인', '옵션', lastItem]) {
    await rate(page, item);
    await field(page, item).fill(LONG_TEXT);
  }
}

export async function sendComment(
  page: Page,
  text: string,
  notice = '댓글이 작성되었습니다.',
): Promise<void> {
  await field(page, '댓글 입력').fill(text);
  await press(page, '댓글 등록');
  await see(page, notice);
}

export async function nameCafe(page: Page, name: string): Promise<void> {
  await field(page, '카페 이름').fill(name);
  await press(page, '중복 확인');
  await see(page, '사용 가능한 카페명입니다.');
}

// Points

/** Plays once, and gives the points that the dialog announces. */
export async function spinRoulette(page: Page): Promise<number> {
  await press(page, '룰렛 돌리기');
  const prize = page.getByRole('alertdialog').getByText(/^\d+ P$/);
  return Number.parseInt(await prize.innerText());
}
