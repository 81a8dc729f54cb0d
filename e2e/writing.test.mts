import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { openApp, RETURNING_VISITOR } from './appPage.mts';
import type { Service } from '../service/server';

const MEMBER = { member: 'hong@example.com', stored: RETURNING_VISITOR };

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

const postedTo = async (service: Service, topic: number) =>
  (await service.waitFor(({ method, url }) => method === 'POST' && url.pathname === `/v7/community/${topic}`))
    .body as Record<string, string>;

async function pickPhotos(page: Page, opener: string | RegExp, count: number): Promise<void> {
  const buffer = await sharp({ create: { width: 600, height: 300, channels: 3, background: '#4a90d9' } })
    .png()
    .toBuffer();
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, opener).click()]);
  await chooser.setFiles(
    Array.from({ length: count }, (_, index) => ({ name: `${index}.png`, mimeType: 'image/png', buffer })),
  );
}

/** The label turns red when the form is complete and its photos are uploaded. */
async function submit(page: Page, label = '작성완료'): Promise<void> {
  const text = await page.getByText(label).elementHandle();
  await page.waitForFunction((node) => getComputedStyle(node!).color === 'rgb(239, 51, 51)', text);
  await button(page, label).click();
}

test('a photo and a link go in at the cursor, and the post keeps that order', async () => {
  const { page, service } = await openApp('/community/write/1/13', MEMBER);
  await field(page, '제목').fill('제주 다녀왔어요');
  await field(page, '내용').pressSequentially('첫날둘째날');
  for (let step = 0; step < 3; step += 1) await page.keyboard.press('ArrowLeft');
  await pickPhotos(page, '사진 첨부', 1);
  await button(page, '사진 삭제').waitFor();

  await field(page, '내용').last().click();
  await page.keyboard.press('End');
  await page.keyboard.type(' 코스');
  await button(page, '링크 첨부').click();
  await field(page, '링크').fill('example.com/jeju-drive');
  await page.waitForFunction(() =>
    [...document.querySelectorAll('div')].some(
      (node) => node.textContent === '확인' && getComputedStyle(node).color === 'rgb(255, 255, 255)',
    ),
  );
  await button(page, '확인').click();
  await page.getByText('제주 해안도로 드라이브 코스 정리').waitFor();
  await button(page, '내용 입력').click();
  await page.keyboard.type('끝');
  await submit(page);

  const blocks: { type: string; content?: string }[] = JSON.parse((await postedTo(service, 13)).extra!);
  assert.deepEqual(
    blocks.map(({ type, content }) => content ?? type),
    ['첫날', 'image', '둘째날 코스', 'link', '끝'],
  );
});

test('no syllable is lost or doubled while Korean is composed across the pauses', async () => {
  const { page, service } = await openApp('/community/write/1/13', MEMBER);
  const keyboard = await page.context().newCDPSession(page);
  for (const name of ['제목', '내용']) {
    await field(page, name).click();
    for (const strokes of [
      ['ㅅ', '시', '신'],
      ['ㅊ', '차'],
    ]) {
      for (const text of strokes) {
        await keyboard.send('Input.imeSetComposition', { text, selectionStart: 1, selectionEnd: 1 });
        // About the inputs' delay, so that their writes fall between the strokes. Any timing must give the same text.
        await page.waitForTimeout(200);
      }
      await keyboard.send('Input.insertText', { text: strokes.at(-1)! });
    }
  }
  await button(page, '작성완료').click();
  const { title, contents } = await postedTo(service, 13);
  assert.deepEqual([title, contents], ['신차', '신차\n']);
});
test("the browser's back button asks too, and the draft outlives the page", async () => {
  const { page, service } = await openApp('/community/topic/all', MEMBER);
  await button(page, '글쓰기').click();
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /자유주제/ })
    .click();
  await field(page, '제목').fill('쓰다 만 글');
  await page.goBack();
  await button(page, '나가기').click();
  await service.waitFor(({ method, url }) => method === 'POST' && url.pathname.endsWith('/temp'));
  await page.waitForURL(/community\/topic/);

  await page.goto(`http://localhost:${service.port}/community/write/1/26`);
  await button(page, '이어서 작성').click();
  assert.equal(await field(page, '제목').inputValue(), '쓰다 만 글');
});

test('a visitor signs in and is back in the one editor, on its topic', async () => {
  const { page } = await openApp('/community/write/101/26', { stored: RETURNING_VISITOR });
  await page.getByRole('textbox', { name: /이메일/ }).fill('new@example.com');
  await page.getByLabel('비밀번호', { exact: true }).fill('drive123!');
  await button(page, '로그인').click();
  await page.getByText('리뷰 차량을 선택해주세요.').waitFor();
  assert.equal(await page.getByText('게시글 작성').count(), 1);
});
