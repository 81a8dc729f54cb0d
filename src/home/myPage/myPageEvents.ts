import { logAction } from '@/core/analytics/logAction';

const logClick = (status: string) => (action: string) => logAction('mypage_click', action, { status });

export const logMemberClick = logClick('로그인');
export const logGuestClick = logClick('비로그인');

export const logNotificationClick = (action: string) => logAction('mypage_login_noti_click', action);

/** What my page tells the screens that it opens. */
export const FROM_MY_PAGE = { from: 'mypage' } as const;
