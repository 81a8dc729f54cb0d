/*
 * Describes a late answer to the changes of a cafe, which arrives when the member is already
 * looking at another cafe.
 */
import type { LateAnswer } from './lateAnswer';
import { field, press, see } from '../steps.mts';

export const otherAnswers: LateAnswer[] = [
  {
    name: 'the changes of a cafe',
    member: 'hong@example.com',
    address: '/forum/bookmark-list',
    request: 'PATCH v7.1/forums/:id',
    perform: async (page) => {
      await press(page, /^방장 첫 차 사는 날/);
      await see(page, '활동점수');
      await press(page, '더보기', '수정하기');
      // The menu has a button with the same name as the one that saves, so it must be gone before
      // the next steps.
      await page.getByRole('dialog', { name: '메뉴' }).waitFor({ state: 'detached' });
      await field(page, '카페 소개').fill('첫 차를 사고 나서도 모입니다.');
      await press(page, '수정하기', '뒤로 가기');
      await field(page, '카페 소개').waitFor({ state: 'detached' });
      await press(page, '뒤로 가기', /^세차하는 사람들/);
      await see(page, '활동점수');
      await page.getByRole('heading', { name: '세차하는 사람들' }).waitFor();
    },
    says: '카페 정보가 수정되었습니다.',
  },
];
