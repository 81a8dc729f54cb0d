/*
 * Lists two small changes of state that need hardly any input: turning on an alert, and marking a
 * notification as read by opening it.
 */
import type { Sending } from './sending';
import { press } from '../steps.mts';

const member = 'hong@example.com';

export const switchSendings: Sending[] = [
  {
    name: 'turning the price alert on',
    member,
    address: '/myCarPrice',
    request: 'PATCH api/user/settings/notifications',
    perform: (page) => press(page, '다음달 시세 알림 받기'),
    says: '다음달 시세 알림이 설정되었습니다',
  },
  {
    name: 'marking a notification as read',
    member,
    address: '/mypage',
    request: 'POST v7/notification/community/read/:id',
    perform: async (page) => {
      const news = page.getByText('N', { exact: true });
      await news.first().waitFor();
      // With three markers this is the one at index 2. Once a notification has been read, only
      // indexes 0 and 1 are left, so waiting for this locator to detach means waiting for one
      // marker fewer.
      const last = news.nth((await news.count()) - 1);
      await news.first().click();
      await page.waitForURL(/\/community\//);
      await page.goBack();
      await last.waitFor({ state: 'detached' });
    },
    says: '길동',
  },
];
