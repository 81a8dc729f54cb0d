/*
 * Describes one request: a member who compares two cars asks their owners, which creates a
 * community post through the same path as the editor.
 */
import type { Sending } from './sending';
import { field, press } from '../steps.mts';

export const comparisonSendings: Sending[] = [
  {
    name: 'a question to owners',
    member: 'hong@example.com',
    address: '/car-match/1029/1223',
    request: 'POST v7/community/:type',
    perform: async (page) => {
      await press(page, '오너들에게 물어보기');
      await field(page, '예산').fill('5천만 원');
      await press(page, '물어보기');
    },
    says: '게시글이 등록되었습니다.',
  },
];
