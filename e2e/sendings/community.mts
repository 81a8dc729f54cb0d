/*
 * Lists the two requests by which a member adds a text to the community, a post about a car and a
 * comment, with the steps that fill in each form.
 */
import type { Sending } from './sending';
import { chooseCar, field, press } from '../steps.mts';

const member = 'hong@example.com';

export const communitySendings: Sending[] = [
  {
    name: 'a post',
    member,
    address: '/community/write/1/26',
    request: 'POST v7/community/:type',
    perform: async (page) => {
      await chooseCar(page);
      await page.getByRole('radio', { name: /4점/ }).click();
      // `says` repeats this text, so the proof is the published post itself and not a message.
      await field(page, '내용').fill('조용하고 편합니다.');
      await press(page, '작성완료');
    },
    says: '조용하고 편합니다.',
  },
  {
    name: 'a comment',
    member,
    address: '/community/13/1005',
    request: 'POST v7/community/:type/:id/comment',
    perform: async (page) => {
      await field(page, '댓글 입력').fill('잘 읽었습니다.');
      await press(page, '댓글 등록');
    },
    says: '댓글이 작성되었습니다.',
  },
];
