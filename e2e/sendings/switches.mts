import type { Sending } from './sending';
import { press } from '../steps.mts';

export const switchSendings: Sending[] = [
  {
    name: 'the switch of the price alert',
    member: 'hong@example.com',
    address: '/myCarPrice',
    request: 'PATCH api/user/settings/notifications',
    perform: (page) => press(page, '다음달 시세 알림 받기'),
    says: '다음달 시세 알림이 설정되었습니다',
  },
];
