import type { Sending } from './sending';
import { expireSessionAndPress } from '../signIn.mts';
import { button, field, openAccountEdit, press } from '../steps.mts';

const member = 'member02@example.com';

export const accountSendings: Sending[] = [
  {
    name: 'a changed profile',
    member,
    address: '/mypage',
    request: 'PUT v7/app/user/info',
    perform: async (page) => {
      await openAccountEdit(page);
      await field(page, '이름').fill('이지수');
      await press(page, '수정하기');
    },
    says: '회원정보가 수정되었습니다.',
  },
  {
    name: 'a new password',
    member,
    address: '/mypage',
    request: 'PUT v7/app/user/info/modify/password',
    perform: async (page) => {
      await press(page, '설정', '비밀번호 변경');
      await field(page, '기존 비밀번호').fill('drive123!');
      await field(page, '새 비밀번호').fill('fresh456!');
      await field(page, '새 비밀번호 확인').fill('fresh456!');
      await press(page, '비밀번호 재설정 하기');
    },
    says: '비밀번호가 변경되었습니다. 다시 로그인 해주세요.',
  },
  {
    name: 'a logout with an expired session',
    member,
    address: '/mypage',
    request: 'POST v7/app/auth/logout',
    perform: async (page, service) => {
      await openAccountEdit(page);
      await expireSessionAndPress(page, service, '로그아웃');
    },
    says: '로그아웃 되었습니다.',
  },
  {
    name: 'a withdrawal',
    member,
    address: '/mypage',
    request: 'DELETE v7/app/user/info',
    perform: async (page) => {
      await openAccountEdit(page);
      await press(page, '회원탈퇴', '탈퇴하기');
      // Only guests see this button, so wait for it to know that the member is signed out.
      await button(page, '비회원 견적함').waitFor();
    },
    // The second request fails, since the token belongs to a deleted account. But an expired token fails in the same
    // way. So the app can't know if the account still exists, and tells the member how to find out.
    says: /다시 로그인해서 계정이 남아 있는지 확인해 주세요/,
  },
];
