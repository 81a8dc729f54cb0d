/*
 * Describes late answers about comments: in each case the member sends something from one thread,
 * leaves, and ends in another thread or post.
 */
import type { LateAnswer } from './lateAnswer';
import { field, press, see } from '../steps.mts';

export const commentAnswers: LateAnswer[] = [
  {
    name: 'a reply',
    member: 'hong@example.com',
    address: '/community/12/1165',
    request: 'POST v7/community/:type/:id/comment',
    perform: async (page) => {
      await page
        .getByText(/^썬팅 농도랑/)
        .last()
        .click();
      await see(page, '대댓글 작성');
      await field(page, '댓글 입력').fill('브랜드는 적어 주더라고요');
      // Goes back without waiting for the answer, which is still held at this point.
      await press(page, '댓글 등록', '뒤로 가기');
      await page
        .getByText(/^다른 지점/)
        .last()
        .click();
      // The second thread must be open before the answer arrives, since its texts are what the
      // test compares.
      await see(page, '대댓글 작성');
    },
    says: '댓글이 작성되었습니다.',
  },
  {
    name: 'the report of a comment',
    member: 'hong@example.com',
    address: '/community/13/1132',
    request: 'POST v7/community/:type/:id/comment/:commentId/report',
    perform: async (page) => {
      await page.getByText(/^장모님이/).click();
      await press(page, '댓글 달기');
      await see(page, '대댓글 작성');
      await press(page, '댓글 메뉴', '댓글 신고', '신고하기', '뒤로 가기');
      await page.getByRole('heading', { name: /^장모님이/ }).waitFor();
    },
    says: '신고 되었습니다.',
  },
];
