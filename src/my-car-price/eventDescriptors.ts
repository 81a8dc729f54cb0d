import { airbridgeEvent } from '@/core/analytics/eventLog';

const event = (name: string, action: string) => airbridgeEvent(name, { action, screen: '' });

/** A key is the event's name in camel case, followed by its action. */
export const click_events = {
  'mypageMycarClick로그인 유저 내 차 시세 클릭': event('mypage_mycar_click', '로그인 유저 내 차 시세 클릭'),
  'mypageMycarClick비로그인 유저 내 차 시세 클릭': event(
    'mypage_mycar_click',
    '비로그인 유저 내 차 시세 클릭',
  ),
};
