/*
 * Lists the requests that a member sends from the roulette screen: a play, and the switch for the
 * daily reminder.
 */
import type { Sending } from './sending';
import { press } from '../steps.mts';

const member = 'hong@example.com';
const address = '/kavrinRun';

// Users can buy with points only on phones: see `phone/pointStore.test.mts`.
export const pointSendings: Sending[] = [
  {
    name: 'a play of the roulette',
    member,
    address,
    request: 'POST v7.2/events/attendance/check',
    perform: (page) => press(page, '룰렛 돌리기'),
    says: /포인트 내역에서 확인해 주세요/,
  },
  {
    name: 'turning the reminder on',
    member,
    address,
    request: 'POST v7.2/events/attendance/push',
    // Found by its state, not by a label. If the reminder were already on, nothing would match and
    // the click would time out.
    perform: (page) => page.getByRole('switch', { checked: false }).click(),
    says: '10시에 잊지 않고 카브린런 알려드릴게요!',
  },
];
