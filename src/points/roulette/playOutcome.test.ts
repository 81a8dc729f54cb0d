import { queryClient } from '@/core/api/query';
import { storage } from '@/core/state/storage';
import { describeFailure, UNKNOWN_END } from '@/ui/overlays/tellFailure';
import { attendance } from '@service/features/attendance';
import { points } from '@service/features/points';
import { ok, refuse, type Route, type ServiceReply } from '@service/http';
import { readyMembers } from '@service/members';
import { book, entriesOf } from '@service/points/ledger';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { readAccount } from './attendanceQueries';
import { findLostWin, playOnce } from './playOnce';
import { explainRefusal, isTooFewPoints } from './playOutcome';

/** How the server takes the next play. `play` carries it out. Without a reply the answer is lost. */
type Trouble = (play: () => unknown) => ServiceReply | void;

let trouble: Trouble | undefined;
let isDown = false;
const troubled = (route: Route): Route => ({
  ...route,
  handle: (request) => {
    if (isDown) return { isCutOff: true };
    if (!trouble || !route.path.endsWith('check')) return route.handle(request);
    const reply = trouble(() => route.handle(request));
    trouble = undefined;
    return reply ?? { isCutOff: true };
  },
});
const service = runService({ overrides: [...attendance, ...points].map(troubled) });

beforeEach(() => {
  [trouble, isDown] = [undefined, false];
  service.current.memory.clear();
});

afterEach(() => storage.clear());

/** The prize, or what the member is told. Each press looks for that of an earlier play first. */
async function play(): Promise<unknown> {
  try {
    return (await findLostWin()) ?? (await playOnce(await readAccount()));
  } catch (failure) {
    if (isTooFewPoints(failure)) return 'too few points';
    return describeFailure(failure, (why) => explainRefusal(why) ?? '?');
  }
}

const prize = (amount: number, is_first: boolean, point_mode = 'NORMAL') =>
  ok({ point_info: { amount, point_mode }, roulette_info: { is_first } });
const won = (myCurrentPoint?: number, isBoost = false) => ({ point: 300, isBoost, myCurrentPoint });

test.each<[string, ServiceReply, unknown]>([
  ['a free play', prize(300, true), won(19_150)],
  ['a paid play', prize(300, false), won(19_050)],
  ['a boost', prize(300, true, 'BOOST'), won(19_150, true)],
  ['no login', refuse(400, '', 113), '로그인 여부를 확인해주세요.'],
  ['a used free play', refuse(410, '', 410), '오늘의 무료 참여기회가 끝났습니다.'],
  ['a refusal with status 200', refuse(200, '', 203), 'too few points'],
  ['a busy server', { status: 304 }, '잠시후에 다시 참여해주세요.'],
  ['a prize of 0', prize(0, true), '?'],
  ['"OK" alone', ok(null), '?'],
  ['a web page', { body: '<html></html>' }, UNKNOWN_END],
  ['a server error', { status: 500 }, '?'],
])('the answer to a play is %s', async (_, reply, end) => {
  signInAs('hong@example.com');
  trouble = () => reply;
  expect(await play()).toEqual(end);
});

describe.each(['hong', 'linked', 'boost'])('a play of %s whose answer is lost', (name) => {
  const email = `${name}@example.com`;
  const { id } = readyMembers.find(({ accounts }) => accounts.some((account) => account.email === email))!;
  const entries = () => entriesOf(service.current, id);
  const earnElsewhere = () => book(service.current, id, 'post');
  let countBefore: number;

  beforeEach(() => {
    signInAs(email);
    countBefore = entries().length;
  });

  /** The prize in the ledger. Nothing else may have been played. */
  function expectOnePrize(win: unknown): void {
    const booked = entries().slice(countBefore);
    const prizes = booked.filter(({ rule }) => rule.startsWith('roulette') && rule !== 'roulettePlay');
    expect(prizes).toHaveLength(1);
    expect(win).toMatchObject({ point: prizes[0]!.amount, isBoost: name === 'boost' });
  }

  test('shows its prize', async () => {
    trouble = (carryOut) => void carryOut();
    expectOnePrize(await play());
  });

  test('shows its prize at the next press when nothing could be asked, and is not paid again', async () => {
    trouble = (carryOut) => void [carryOut(), (isDown = true)];
    expect([await play(), await play()]).toEqual([
      UNKNOWN_END,
      expect.stringContaining('연결하지 못했습니다'),
    ]);
    isDown = false;
    earnElsewhere();
    queryClient.clear();
    expectOnePrize(await play());
  });

  test('has no prize when it never arrived, whatever else was earned since', async () => {
    trouble = earnElsewhere;
    expect([await play(), await findLostWin()]).toEqual([UNKNOWN_END, undefined]);
    expect(entries()).toHaveLength(countBefore + 1);
    expectOnePrize(await play());
  });
});
