import { sendLogEvent } from '@/core/analytics/eventLog';

const logClick = (status: string) => (action: string) =>
  sendLogEvent({ airbridge: 'mypage_click' }, { airbridge: { action, status } });

export const logMemberClick = logClick('로그인');
export const logGuestClick = logClick('비로그인');

export const logNotificationClick = (action: string) =>
  sendLogEvent({ airbridge: 'mypage_login_noti_click' }, { airbridge: { action } });

/** What my page tells the screens that it opens. */
export const FROM_MY_PAGE = { from: 'mypage' } as const;
