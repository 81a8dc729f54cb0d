/*
 * Describes late answers to a new post and to an edit. In both cases the member sends a first text
 * and then begins a second one, which stays unsent. The helpers fill in the editor but leave the
 * sending to the caller, so they serve for both texts.
 */
import type { Page } from 'playwright-core';

import type { LateAnswer } from './lateAnswer';
import { buttonWith, field, press, submitPost } from '../steps.mts';

/** Opens the editor from the community, and fills it in without sending. */
async function beginPost(page: Page, text: string): Promise<void> {
  await press(page, '글쓰기');
  await buttonWith(page.getByRole('dialog'), /자유주제/).click();
  await field(page, '제목').fill(text);
  await field(page, '내용').fill(text);
}

/** Opens a post from the list of the member's own posts, and changes its title without saving. */
async function beginEdit(page: Page, title: string, text: string): Promise<void> {
  await buttonWith(page, title).last().click();
  await press(page, '게시글 메뉴', '수정하기');
  await field(page, '제목').fill(text);
}

export const writingAnswers: LateAnswer[] = [
  {
    name: 'a new post',
    member: 'hong@example.com',
    address: '/community/topic/all',
    request: 'POST v7/community/:type',
    perform: async (page) => {
      await beginPost(page, '첫째 글');
      await submitPost(page);
      await press(page, '뒤로 가기');
      // This draft has a different text from the first, so a late answer that clears or replaces
      // it shows up in the comparison.
      await beginPost(page, '둘째 글');
    },
    says: '게시글이 등록되었습니다.',
  },
  {
    name: 'an edit',
    member: 'hong@example.com',
    address: '/mypage',
    request: 'PUT v7/community/:type/:id',
    perform: async (page) => {
      await press(page, 'MY 활동');
      await beginEdit(page, '다들 첫 차가', '고친 첫째 글');
      await submitPost(page, '수정완료');
      await press(page, '뒤로 가기', '뒤로 가기');
      // The list of the member's posts must be back before the second post can be picked from it.
      await page.waitForURL('**/MyActivity');
      await beginEdit(page, '차 안 방향제', '고치던 둘째 글');
    },
    says: '수정이 완료되었습니다.',
  },
];
