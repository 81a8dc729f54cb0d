/*
 * Checks what the user gets for each kind of answer to a play: a prize or a text. Each case puts
 * its reply in `answer`, which the service returns on the route ending in `check`, and then runs
 * `playRoulette` through the app's own request code. A second table checks which flags make a play
 * free.
 */
import type { ServerFlag } from '@/core/api/isYes';
import { getRefusal } from '@/core/api/requestFailure';
import { attendance } from '@service/features/attendance';
import { answerWithData, refuse, type ServiceReply } from '@service/http';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { playRoulette } from './attendanceQueries';
import { describeFailedPlay, isPlayFree, isTooFewPoints } from './playOutcome';

let answer: ServiceReply;
// The handler reads `answer` at the time of the request, so the service is set up once and each
// case can still choose its reply.
runService({
  overrides: attendance.map((route) =>
    route.path.endsWith('check') ? { ...route, handle: () => answer } : route,
  ),
});

/**
 * `beside` holds fields of the reply next to its data, such as another message or an error code.
 */
const prize = (amount: number, is_first: ServerFlag, point_mode = 'NORMAL', beside = {}) =>
  answerWithData({ point_info: { amount, point_mode }, roulette_info: { is_first } }, beside);
/**
 * With 1000 points before the play, a free one ends at 1000 + 300 = 1300, and a paid one at 1000 -
 * 100 + 300 = 1200.
 */
const won = (myCurrentPoint: number, isBoost = false) => ({ point: 300, isBoost, myCurrentPoint });

const TRY_AGAIN = '다시 한번 시도해주세요.';
const USED_UP = '오늘의 무료 참여기회가 끝났습니다.';
const IN_HISTORY = '룰렛 결과를 받지 못했습니다.\n포인트 내역에서 확인해 주세요.';

test.each<[string, ServiceReply, unknown]>([
  ['a free play', prize(300, true), won(1300)],
  ['a paid play', prize(300, false), won(1200)],
  ['a paid play with the flag "N"', prize(300, 'N'), won(1200)],
  ['a boost', prize(300, true, 'BOOST'), won(1300, true)],
  ['no login', refuse(400, '', 113), '로그인 여부를 확인해주세요.'],
  ['a used free play', refuse(410, '', 410), USED_UP],
  ['a refusal with status 200', refuse(200, '', 203), 'too few points'],
  ['a busy server', { status: 304 }, '잠시후에 다시 참여해주세요.'],
  ['a prize of 0', prize(0, true), TRY_AGAIN],
  ['a refusal with an amount', prize(300, true, 'NORMAL', { message: '', error_code: 410 }), USED_UP],
  ['an amount without "OK"', prize(300, true, 'NORMAL', { message: '' }), IN_HISTORY],
  ['"OK" alone', answerWithData(null), TRY_AGAIN],
  ['a server error', { status: 500 }, TRY_AGAIN],
  ['a web page', { body: '<html></html>' }, IN_HISTORY],
  ['lost', { isCutOff: true }, IN_HISTORY],
])('the answer to a play is %s', async (_, reply, end) => {
  signInAs('hong@example.com');
  answer = reply;
  function explain(failure: unknown) {
    const refusal = getRefusal(failure);
    // `describeFailedPlay` has no text of its own for too few points and would return the general
    // one, so this case is told apart first.
    return refusal && isTooFewPoints(refusal) ? 'too few points' : describeFailedPlay(failure);
  }
  // A prize and an explained failure both arrive as a plain value, so one comparison serves the
  // whole table.
  expect(await playRoulette(1000).catch(explain)).toEqual(end);
});

test.each([
  ['N', 'N', true],
  ['N', 'Y', false],
  ['Y', 'Y', true],
])(
  'with the flags %s for a boost and %s for a used free play, a play is free: %s',
  (is_boost, is_today_done, isFree) =>
    expect(isPlayFree({ acc_count: 1, push_agree: 'N', is_boost, is_today_done })).toBe(isFree),
);
