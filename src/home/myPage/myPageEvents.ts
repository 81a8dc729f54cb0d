import { logAction } from '@/core/analytics/logAction';

const createClickLogger = (status: string) => (action: string) =>
  logAction('mypage_click', action, { status });

export const logMemberClick = createClickLogger('로그인');
export const logGuestClick = createClickLogger('비로그인');

export const logNotificationClick = (action: string) => logAction('mypage_login_noti_click', action);

/** "My page" passes this parameter to the screens that it opens. Those screens report it in their analytics events. */
export const FROM_MY_PAGE = { from: 'mypage' } as const;
