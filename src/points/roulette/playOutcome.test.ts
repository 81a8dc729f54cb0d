import { ok, on, refuse, type ServiceReply } from '@service/http';
import { runService } from '@test/service';
import '@/shell/store';

import { postMyRunPoint } from './attendanceApi';
import { readPlayFailure, readPlayOutcome } from './playOutcome';

let answer: ServiceReply;
runService({ overrides: [on('main', 'POST', 'v7.2/events/attendance/check', () => answer)] });

const prize = (amount: number, is_first: boolean, point_mode = 'NORMAL') =>
  ok({ point_info: { amount, point_mode }, roulette_info: { is_first } });
const won = (myCurrentPoint?: number, isBoost = false) => ({
  kind: 'won',
  win: { point: 300, isBoost, myCurrentPoint },
});
const refused = (message: string) => ({ kind: 'refused', message });
const unknown = { kind: 'unknown' };

test.each<[string, ServiceReply, number | undefined, object]>([
  ['a free play', prize(300, true), 1000, won(1300)],
  ['a paid play', prize(300, false), 1300, won(1500)],
  ['a boost', prize(300, true, 'BOOST'), 0, won(300, true)],
  ['a win on an unknown balance', prize(300, true), undefined, won()],
  ['no login', refuse(400, '', 113), 0, refused('로그인 여부를 확인해주세요.')],
  ['a used free play', refuse(410, '', 410), 0, refused('오늘의 무료 참여기회가 끝났습니다.')],
  ['a refusal with status 200', refuse(200, '', 203), 0, { kind: 'tooFewPoints' }],
  ['a busy server', { status: 304 }, 0, refused('잠시후에 다시 참여해주세요.')],
  ['a prize of 0', prize(0, true), 0, unknown],
  ['"OK" alone', ok(null), 0, unknown],
  ['a web page', { body: '<html></html>' }, 0, unknown],
  ['a server error', { status: 500 }, 0, unknown],
])('%s', async (_, reply, balance, outcome) => {
  answer = reply;
  const read = postMyRunPoint().then((sent) => readPlayOutcome(sent, balance), readPlayFailure);
  expect(await read).toEqual(outcome);
});
