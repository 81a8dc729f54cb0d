import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Locator, Page } from 'playwright-core';

import { MEMBER, openApp, RETURNING_VISITOR, VISITOR } from './appPage.mts';
import { button, submitLogin } from './signIn.mts';
import { field, openAccountEdit, see, signUp, submitPost, chooseNickname } from './steps.mts';

async function returnFromLogin(page: Page): Promise<void> {
  await page.waitForURL('**/home**');
  await page.getByRole('tab', { name: '마이페이지' }).click();
}

test('after a logout, a new member signs up, logs in, changes the account and deletes it', async () => {
  const { page, service } = await openApp('/mypage', {
    member: 'hong@example.com',
    stored: RETURNING_VISITOR,
  });
  await see(page, '길동');
  await openAccountEdit(page);
  await button(page, '로그아웃').click();

  await button(page, '회원가입').click();
  await signUp(page, service);
  await submitLogin(page, 'mina@example.com', 'secret123!');
  await returnFromLogin(page);
  await see(page, '미나');
  await see(page, '커뮤니티 활동이 없습니다.');
  assert.equal(await page.getByText(/^길동$|댓글을 남겼습니다/).count(), 0);

  await openAccountEdit(page);
  await chooseNickname(page, '새미나');
  await button(page, '수정하기').click();
  await see(page, '회원정보가 수정되었습니다.');
  await page.getByRole('heading', { name: '새미나', includeHidden: true }).waitFor({ state: 'attached' });

  await button(page, '회원탈퇴').click();
  await button(page, '탈퇴하기').click();
  await see(page, '회원 탈퇴가 완료되었습니다.');
  await button(page, '비회원 견적함').waitFor();
});

for (const way of ['the header', 'the browser']) {
  test(`every entry of my page opens its screen, and the back button of ${way} returns`, async () => {
    const { page } = await openApp('/mypage', MEMBER);
    const goBack = () => (way === 'the header' ? button(page, '뒤로 가기').click() : page.goBack());
    const entry = (name: string) => page.getByRole('button', { name }).first();

    async function visit(name: string, sign: Locator): Promise<void> {
      await entry(name).click();
      await sign.waitFor();
      await goBack();
      await sign.waitFor({ state: 'detached' });
    }

    await visit('나의 포인트', page.getByText('18,850P', { exact: true }));
    await visit('견적함', page.getByText('신차 구매 상담 신청').last());
    await visit('MY 활동', page.getByRole('tab', { name: /^작성 댓글/ }));
    await visit('댓글을 남겼습니다', button(page, '게시글 메뉴'));
    await entry('설정').click();
    await visit('회원 정보 수정', button(page, '회원탈퇴'));
    await visit('비밀번호 변경', page.locator('input[type=password]').first());
    await visit('이용약관', button(page, 'Ver 3.0'));
    await visit('개인정보 처리방침', button(page, 'Ver 7.0'));
    await visit('커뮤니티 이용규칙', button(page, 'Ver 2.0'));
    await goBack();
    await button(page, 'MY 활동').waitFor();
    await page.waitForURL('**/mypage');
  });
}

test('the activity lists a new post, until the post is deleted', async () => {
  const { page } = await openApp('/community/write/1/13', {
    member: 'new@example.com',
    stored: RETURNING_VISITOR,
  });
  await field(page, '제목').fill('첫 차를 고르는 중입니다');
  await field(page, '내용').fill('경차와 소형 SUV 사이에서 고민하고 있어요.');
  await button(page, '작성완료').click();
  await button(page, '게시글 메뉴').waitFor();
  await button(page, '뒤로 가기').click();
  await page.getByRole('tab', { name: '마이페이지' }).click();
  await button(page, 'MY 활동').click();
  await page.getByRole('tab', { name: /^작성글\s1$/ }).waitFor();

  await page.getByRole('button', { name: '첫 차를 고르는 중입니다' }).click();
  await button(page, '게시글 메뉴').click();
  await button(page, '삭제하기').click();
  await page
    .getByRole('dialog', { name: '삭제하시겠습니까?' })
    .getByRole('button', { name: '삭제하기' })
    .click();
  await page.getByRole('tab', { name: /^작성글\s0$/ }).waitFor();
  await see(page, '작성한 글이 없습니다.');
});

test('my page shows the new title of a post, and no longer counts news that the member has seen', async () => {
  const { page, service } = await openApp('/mypage', MEMBER);
  await page.getByRole('button', { name: '다들 첫 차가 뭐였나요?' }).first().click();
  await button(page, '게시글 메뉴').click();
  await button(page, '수정하기').click();
  await field(page, '제목').fill('두 번째 차는요?');
  await submitPost(page, '수정완료');
  await button(page, '뒤로 가기').click();
  await see(page, '두 번째 차는요?');
  assert.equal(await page.getByText('다들 첫 차가 뭐였나요?').count(), 0);

  const countAsked = () => service.requests.filter(({ url }) => url.pathname.endsWith('common/check')).length;
  const before = countAsked();
  await button(page, '견적함, 새 소식 2').click();
  await see(page, '현대 그랜저 24년식');
  await button(page, '뒤로 가기').click();
  await button(page, '견적함').waitFor();
  assert.equal(countAsked(), before + 1);
});

test('the tab bar of my page sticks to the top, the address contains the tab, and a notice opens the notice board', async () => {
  const { page, service } = await openApp('/mypage', {
    member: 'hong@example.com',
    stored: RETURNING_VISITOR,
  });
  const tab = page.getByRole('tab', { name: '소식 & 공지' });
  await see(page, '길동');
  await tab.click();
  await page.waitForURL('**/mypage/1');
  const tabElement = await tab.elementHandle();
  const untilAtTop = () =>
    page.waitForFunction((element) => {
      let scrollView = element!.parentElement!;
      while (getComputedStyle(scrollView).overflowY !== 'auto') scrollView = scrollView.parentElement!;
      const distance = element!.getBoundingClientRect().y - scrollView.getBoundingClientRect().y;
      return Math.round(distance) === 0;
    }, tabElement);
  await untilAtTop();
  await page.getByRole('button', { name: '2페이지' }).scrollIntoViewIfNeeded();
  await untilAtTop();

  await page.reload();
  await page.getByText('커뮤니티 이용 규칙을 새로 정리했습니다').first().click();
  await see(page, '카브린 공지');
  const { headers } = await service.waitFor(
    ({ method, url }) => method === 'POST' && url.pathname.includes('news/read'),
  );
  assert.deepEqual([headers['content-type'], headers['content-length']], ['application/json', '0']);
  await button(page, '뒤로 가기').click();
  await page.waitForURL('**/community/topic**');
});

test('the first privacy policy is part of the app, and the others are hosted pages', async () => {
  const { page } = await openApp('/privacyPolicy', VISITOR);
  const policy = page.frameLocator('iframe');
  await policy.getByText('버전 7.0').waitFor();
  await button(page, 'Ver 7.0').click();
  await page.getByText('Ver 1.0').click();
  await policy.getByText('제9조 (개인정보 보호책임자)').waitFor();
  assert.equal(await page.locator('iframe').getAttribute('src'), null);
});
