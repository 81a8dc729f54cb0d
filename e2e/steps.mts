import type { Frame, FrameLocator, Locator, Page } from 'playwright-core';
import sharp from 'sharp';

import { storedSession } from '../scripts/storedSession';
import type { Service } from '../service/server';
import { codeSentTo } from '../service/sms';

// Steps of browser tests that several tests share. Covered screens stay mounted. So if several elements fit, the last one is
// usually the one on the focused screen.

type Name = string | RegExp;
/** Where to search: the whole app, a part of it, or a hosted page. */
type SearchRoot = Page | Frame | Locator | FrameLocator;

export const button = (root: SearchRoot, name: Name) =>
  root.getByRole('button', { name, exact: true }).last();
/** Finds all buttons whose name contains the text. */
export const buttonWith = (root: SearchRoot, name: Name) => root.getByRole('button', { name });
export const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true }).last();

/** Waits until the text is visible. */
export const see = (root: SearchRoot, text: Name) =>
  root.getByText(text, { exact: true }).filter({ visible: true }).last().waitFor();

/**
 * Waits for a long list, and returns the element that scrolls. The list counts as long when it is more than twice as high as
 * its visible part. Its first rows appear earlier than that.
 */
export const findScroller = (page: Page) =>
  page.waitForFunction(() =>
    [...document.querySelectorAll('div')]
      .filter(({ clientHeight, scrollHeight }) => clientHeight > 0 && scrollHeight > 2 * clientHeight)
      .at(-1)!,
  );

/** Presses buttons one after the other. */
export async function press(root: SearchRoot, ...names: Name[]): Promise<void> {
  for (const name of names) await button(root, name).click();
}

export const selectTab = (page: Page, name: string) =>
  page.getByRole('tab', { name, exact: true }).last().click();

/** Presses a button of the open dialog. */
export const confirm = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name, exact: true }).click();

/** Presses the button that opens a sheet, taps these rows in the sheet, and waits until it has closed. */
export async function chooseInSheet(page: Page, opener: Name, ...rows: Name[]): Promise<void> {
  await page.getByRole('button', { name: opener }).first().click();
  const sheet = page.getByRole('dialog');
  for (const name of rows)
    await sheet.getByRole('button', { name }).or(sheet.getByRole('radio', { name })).last().click();
  await sheet.waitFor({ state: 'detached' });
}

/** Finds the content of the hosted page on the focused car screen. */
export const carPage = (page: Page) =>
  page.locator('iframe[title="차량 상세"]:visible').last().contentFrame();

export const consultationForm = (page: Page) => page.frameLocator('iframe[title="구매 상담"]');

/** Sends a request to the stand-in service as this member, but not from the app. The member uses another device, too. */
export async function sendFromOtherDevice(
  { port }: Service,
  member: string,
  method: string,
  path: string,
  body: object,
): Promise<void> {
  const { accessToken } = JSON.parse(JSON.parse(await storedSession(port, member)).auth);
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

/** Hides or shows a tab of the browser. Only the page learns of it: Playwright itself treats all tabs as visible. */
export const setTabHidden = (tab: Page, isHidden: boolean) =>
  tab.evaluate((hidden) => {
    if (hidden) Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true });
    else Reflect.deleteProperty(document, 'visibilityState');
    document.dispatchEvent(new Event('visibilitychange'));
  }, isHidden);

// Accounts

export const NEWCOMER = { email: 'mina@example.com', password: 'secret123!', nickname: '미나' };

/** Enters a nickname, and checks that no other member has it. */
export async function chooseNickname(page: Page, nickname: string): Promise<void> {
  await field(page, '닉네임').fill(nickname);
  await press(page, '중복 확인');
  await see(page, '사용 가능한 닉네임입니다.');
}

/** Fills in both pages of the sign-up with the data of `NEWCOMER`, and sends them. */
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
  await chooseNickname(page, NEWCOMER.nickname);
  await chooseInSheet(page, /출생 연도/, '1994');
  await chooseInSheet(page, /차량 구매 경험/, '없음');
  await page.getByRole('radio', { name: '여성' }).click();
  await press(page, '완료');
}

/** Opens the form with the member's own data. The tab "마이페이지" must be open. */
export async function openAccountEdit(page: Page): Promise<void> {
  await press(page, '설정', '회원 정보 수정');
  await page.getByRole('button', { name: /^출생 연도, \d{4}/ }).waitFor();
}

export async function logOut(page: Page): Promise<void> {
  await selectTab(page, '마이페이지');
  await openAccountEdit(page);
  await press(page, '로그아웃');
  await button(page, '비회원 견적함').waitFor();
}

// Estimates

/** Calculates the monthly payment for 60 months on one tab of the price calculator, and waits for the result. */
export async function calculateForSixtyMonths(page: Page, tab: string, payment: Name): Promise<void> {
  await selectTab(page, tab);
  await button(page, `${tab} 견적 계산하기`).waitFor();
  await page.getByRole('radio', { name: '60개월' }).click();
  await press(page, `${tab} 견적 계산하기`);
  await page.getByText(payment).filter({ visible: true }).first().waitFor();
}

export const GUEST = { phone: '01012345678', password: '2580' };

/** Confirms the phone number in the consultation form with the code from the SMS. The number must be filled in already. */
export async function verifyGuestPhone(page: Page, service: Service, phone = GUEST.phone): Promise<void> {
  const form = consultationForm(page);
  await press(form, '인증번호 받기');
  await form.getByLabel('인증번호').waitFor();
  await form.getByLabel('인증번호').fill(codeSentTo(service, phone));
  await form.getByLabel('인증번호').press('Enter');
  await see(form, '인증이 완료되었어요.');
  await form.getByLabel('견적함 비밀번호').fill(GUEST.password);
}

/** Sends the consultation form, and opens the list of estimates after that. */
export async function sendConsultation(page: Page): Promise<void> {
  const form = consultationForm(page);
  await form.getByRole('checkbox', { name: /동의합니다/ }).check();
  await press(form, '상담 신청하기', '견적함 보기');
}

// The price of the member's own car

/** Looks up a car by its plate for the first time, with the consents that the app then asks for. */
export async function lookUpPlate(page: Page, plate: string): Promise<void> {
  await field(page, '차량번호').fill(plate);
  await press(page, '시세 조회하기', '개인정보 제 3자 제공 동의');
  await page.keyboard.press('Escape');
  await press(page, '동의하고 시작하기');
  await page.getByTestId('price-chart').waitFor();
  // While the loading sign is open, the back button only closes that sign.
  await page.getByRole('progressbar').waitFor({ state: 'detached' });
}

// Posts and cafes

/** Chooses new photos in the browser's file dialog. Each is a little higher than the previous one, to tell them apart. */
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

/** Waits until the button is red: then the form is complete, and its photos are uploaded. */
async function waitUntilSubmittable(page: Page, label: string): Promise<void> {
  const text = await page.getByText(label).elementHandle();
  await page.waitForFunction((node) => getComputedStyle(node!).color === 'rgb(239, 51, 51)', text);
}

export async function submitPost(page: Page, label = '작성완료'): Promise<void> {
  await waitUntilSubmittable(page, label);
  await press(page, label);
}

export const chooseCar = (page: Page, grade = /노블레스/) =>
  chooseInSheet(page, '차량 선택', /^기아/, /^K5/, /^2024/, grade);

export const rate = (page: Page, label: string) => page.getByRole('radio', { name: `${label} 4점` }).click();

export const LONG_TEXT = '오래 타 보고 적습니다. '.repeat(8);

/**
 * Fills in the form of an owner's review or of a test drive, except for its last section. `price` and `lastItem` are the
 * fields whose names differ between the two forms.
 */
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

export async function enterCafeName(page: Page, name: string): Promise<void> {
  await field(page, '카페 이름').fill(name);
  await press(page, '중복 확인');
  await see(page, '사용 가능한 카페명입니다.');
}

// Points

/** Plays the roulette once. Returns the points that the user has won. */
export async function spinRoulette(page: Page): Promise<number> {
  await press(page, '룰렛 돌리기');
  const prize = page.getByRole('alertdialog').getByText(/^\d+ P$/);
  return Number.parseInt(await prize.innerText());
}
