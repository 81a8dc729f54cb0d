/*
 * Plays the roulette as members with different points and free plays, and checks when a play is
 * sent, when the app asks first and what it shows afterwards. The helpers count requests in the
 * phone's log and read the true balance from the service, so that the screen can be compared with
 * both. Many walks hold a reply back, act while it is missing and then release it, which fixes the
 * order of events that would otherwise be a race. A hold must therefore be set before the step
 * that causes the request.
 */
import assert from 'node:assert/strict';

import { requestFromOtherDevice, readBalanceFromService } from './driver/otherDevice';
import type { Phone } from './driver/phone';
import { HOME, walk, walkOnAndroid } from './driver/walk';
import { createRoute, refuse, type ServiceReply } from '../../service/http';

const START = '룰렛 돌리기';
const BOOST = '부스트 룰렛 돌리기';
const SKIP = '오늘만 안내 없이 룰렛 돌리기';
const STILL_SPINNING = '아직 룰렛이 진행중이에요~ 잠시만 기다려주세요.';
const TRY_AGAIN = '다시 한번 시도해주세요.';
const IN_HISTORY = '룰렛 결과를 받지 못했습니다. 포인트 내역에서 확인해 주세요.';
const REMINDER = { role: 'switch' };

const as = (name: string) => ({ member: `${name}@example.com`, link: 'kavrin://kavrinRun' });
/**
 * Replies are used up in order, one per play request. The list must cover every play the walk
 * sends, since `!` only quiets the type checker and an empty list yields undefined.
 */
const answering = (...replies: ServiceReply[]) => [
  createRoute('main', 'POST', 'v7.2/events/attendance/check', () => replies.shift()!),
];
/**
 * Counts requests sent, whatever their answer, so a refused or failed play counts too.
 */
const plays = (phone: Phone) => phone.requests('attendance/check').length;
const switches = (phone: Phone) => phone.requests('attendance/push').map(({ body }) => body);
const balanceOf = (phone: Phone) => readBalanceFromService(phone, 1);
/**
 * Looks at the last matching button and throws if there is none, so the roulette must be on
 * screen. `disabled` may be undefined, which is why strict comparisons with false wrap the result
 * in `Boolean`.
 */
const isLocked = (phone: Phone, name = START) =>
  (phone.findAll({ role: 'button', name }).at(-1)?.props.accessibilityState as { disabled?: boolean })
    .disabled;

const playElsewhere = (phone: Phone) =>
  requestFromOtherDevice(phone, 1, 'POST api v7.2/events/attendance/check');

walk(
  'the free play starts without a confirmation, and the next one only after its price has loaded',
  async (launch) => {
    const phone = await launch(as('hong'));
    await phone.see('18,850');
    await phone.tap(START, { times: 2 });
    await phone.tap('뒤로 가기');
    await phone.see(STILL_SPINNING);
    // The wheel is already turning, but the request has not gone out yet. The later count of 1
    // also shows that the double tap started a single play.
    assert.equal(plays(phone), 0);
    await phone.see('당첨!');

    const release = phone.holdReplies('attendance/my');
    // This tap declines the reminder offered in the popup. Left alone, closing the popup would
    // send `push_agree: true`, and the list of switches at the end would not be empty.
    await phone.tap('매일 10시마다 카브린가 알려드릴게요!');
    await phone.tap('확인');
    assert.equal(isLocked(phone), true);
    await phone.wait(500);
    await phone.see('포인트로 한번 더');
    await phone.tap(START);
    await phone.wait(3000);
    // The price is still unknown, so the press neither sends a play nor asks for confirmation.
    assert.deepEqual([plays(phone), phone.shows(SKIP)], [1, false]);
    release();
    // No further press is needed: the question appears for the earlier one once the status has
    // arrived.
    await phone.see(SKIP);
    assert.deepEqual([plays(phone), switches(phone)], [1, []]);
  },
);

walk('a push returns to the open roulette, and keeps the screen above it', async (launch) => {
  const phone = await launch({ member: 'hong@example.com' });
  await phone.see(HOME);
  await phone.openLink('kavrin://kavrinRun');
  await phone.tap('내역보기');
  await phone.see('적립 ‧ 사용 내역');
  await phone.tapPush({ deeplink: 'kavrin://kavrinRun' });
  await phone.see(START);
  // The roulette has moved above the history instead of being opened twice. The order is now home,
  // history, roulette, so two steps back reach home.
  await phone.tap('뒤로 가기');
  await phone.see('적립 ‧ 사용 내역');
  await phone.tap('뒤로 가기');
  await phone.see(HOME);
});

walk(
  'a push to the roulette, or without a target, does not close the popup with the prize',
  async (launch) => {
    const phone = await launch(as('hong'));
    await phone.see('18,850');
    await phone.tap(START);
    await phone.see('당첨!');
    // The second link names no screen at all.
    for (const deeplink of ['kavrin://kavrinRun', 'kavrin://']) {
      await phone.tapPush({ deeplink });
      await phone.see('당첨!');
    }
    await phone.tap('확인');
    await phone.waitFor(() => !isLocked(phone));
  },
);

walk('the confirmation of a play can be skipped for the rest of the day, but not longer', async (launch) => {
  // The stored day is the one before `now`, so the skip has run out and the app must ask.
  const stored = { runRouletteExpTime: '2026.03.01' };
  const phone = await launch({ ...as('linked'), stored, now: new Date('2026-03-02T12:00:00+09:00') });
  await phone.see('포인트로 한번 더');
  await phone.tap(START);
  await phone.tap(SKIP);
  await phone.tap('취소');
  // Cancelling must not put the skip into effect: the question comes again. The choice itself is
  // kept, because 2026.03.02 is stored after 돌리기 without another tap on it.
  await phone.tap(START);
  await phone.tap('돌리기');
  assert.equal(isLocked(phone), true);
  await phone.see('당첨!');
  assert.deepEqual([plays(phone), phone.device.storage.get('runRouletteExpTime')], [1, '2026.03.02']);

  await phone.restart(as('linked'));
  await phone.see('포인트로 한번 더');
  await phone.tap(START);
  await phone.see('당첨!');
});

walk('a failed boost play can be tried again, and its prize has a popup of its own', async (launch) => {
  const win = {
    message: 'OK',
    data: { point_info: { amount: 50_000, point_mode: 'BOOST' }, roulette_info: { is_first: true } },
  };
  // The three replies serve three presses in turn: a refusal with its own message, a server error,
  // and the win.
  const overrides = answering({ status: 304 }, { status: 500 }, { body: win });
  const phone = await launch({ ...as('boost'), overrides });
  await phone.tap(BOOST);
  await phone.see('잠시후에 다시 참여해주세요.');
  await phone.tap(BOOST);
  await phone.waitFor(() => plays(phone) === 2);
  // The error has been answered by now, but its message waits for the wheel. Until then the
  // button's label is hidden as well.
  await phone.wait(2800);
  assert.deepEqual([phone.shows(TRY_AGAIN), phone.shows(BOOST)], [false, false]);
  await phone.see(TRY_AGAIN);
  await phone.tap(BOOST);
  await phone.see('50000 P');
  await phone.see('내 포인트 : 55,110 P');
  await phone.see('다음 10일 출석 때 또 만나요!');
});

walk(
  'after a lost answer, the app refers to the point history, and the next play asks for confirmation of its price',
  async (launch) => {
    const phone = await launch(as('hong'));
    await phone.see('18,850');
    // The reply is never released, so the app has to give up waiting by itself.
    phone.holdReplies('attendance/check');
    await phone.tap(START);
    await phone.see(IN_HISTORY);
    // The play may have been booked although its answer was lost, so the shown balance must match
    // the service's.
    await phone.see(await balanceOf(phone));
    await phone.tap(START);
    await phone.see(SKIP);
    assert.equal(plays(phone), 1);
  },
);

walk('if the free play was used on another device, the app asks before a paid one', async (launch) => {
  const phone = await launch(as('hong'));
  await phone.see('18,850');
  await playElsewhere(phone);
  // The label still offers a free play, so the app has not yet learned of the play elsewhere.
  await phone.see('1일 1회 무료');
  await phone.tap(START);
  await phone.see(SKIP);
  assert.equal(plays(phone), 1);
  await phone.tap('돌리기');
  await phone.see('당첨!');
  await phone.see(`내 포인트 : ${await balanceOf(phone)} P`);
});

walk('status and balance are updated after midnight, and when the user returns', async (launch) => {
  const phone = await launch({ ...as('hong'), now: new Date('2026-03-02T23:50:00+09:00') });
  await phone.see('18,850');
  await playElsewhere(phone);
  await phone.goToBackground();
  await phone.comeToFront();
  await phone.see('포인트로 한번 더');
  await phone.see(await balanceOf(phone));

  await phone.tap('내역보기');
  await phone.see(`${await balanceOf(phone)}P`);
  await playElsewhere(phone);
  await phone.goToBackground();
  await phone.comeToFront();
  await phone.see(`${await balanceOf(phone)}P`);
  // With these replies held, the roulette can only show the new balance if it shares what the
  // history screen has loaded.
  const release = phone.holdReplies('/my');
  await phone.tap('뒤로 가기');
  await phone.see(await balanceOf(phone));
  release();

  phone.service.memory.clear(); // The service's clock does not follow the phone's.
  // Eleven minutes after 23:50 the phone's day has changed. The press must then win without a
  // question, which shows that the app counts the play as free again.
  await phone.wait(11 * 60_000);
  await phone.tap(START);
  await phone.see('당첨!');
});

walk('a link closes the confirmation of a play, and the next press opens it again', async (launch) => {
  const phone = await launch(as('linked'));
  await phone.see('포인트로 한번 더');
  await phone.tap(START);
  await phone.see(SKIP);
  await phone.openLink('kavrin://pointGuide');
  await phone.seeNo(SKIP);
  await phone.tap('뒤로 가기');
  // The question was closed by the link and not by an answer, yet the button must still respond.
  await phone.tap(START);
  await phone.see(SKIP);
});

walk('the prize of a play is shown on another screen if a push has closed the roulette', async (launch) => {
  const { member, link } = as('hong');
  // The link is opened separately so that home lies beneath the roulette and the push can return
  // to it.
  const phone = await launch({ member });
  await phone.see(HOME);
  await phone.openLink(link);
  await phone.see('18,850');
  const release = phone.holdReplies('attendance/check');
  await phone.tap(START);
  // The play must be on its way before the push closes the roulette; otherwise there would be no
  // prize to wait for.
  await phone.waitFor(() => plays(phone) === 1);
  await phone.tapPush({ deeplink: 'kavrin://home' });
  await phone.see(HOME);
  release();
  await phone.see(/^\d+ P 당첨!$/);
});

walk("if the status of the roulette can't be loaded, no play starts", async (launch) => {
  const overrides = [createRoute('main', 'GET', 'v7.2/events/attendance/my', () => ({ status: 500 }))];
  const now = new Date('2026-03-02T12:00:00+09:00');
  // The skip is valid today, so the confirmation cannot be what holds the play back. Only the
  // missing status can.
  const stored = { runRouletteExpTime: '2026.03.02' };
  const phone = await launch({ ...as('linked'), overrides, now, stored });
  await phone.see('1일 1회 무료');
  await phone.tap(START);
  await phone.see(TRY_AGAIN);
  await phone.waitFor(() => !isLocked(phone));
  assert.deepEqual([plays(phone), phone.shows(SKIP)], [0, false]);
});

walk('with too few points no play starts, whether the app or the server notices it', async (launch) => {
  const poor = await launch(as('poor'));
  await poor.see('70');
  await poor.tap(START);
  await poor.tap('닫기');
  assert.deepEqual([plays(poor), Boolean(isLocked(poor))], [0, false]);

  // Here the app sees enough points and sends the play, and the refusal comes from the service.
  const phone = await launch({ ...as('hong'), overrides: answering(refuse(400, '', 203)) });
  await phone.see('18,850');
  await phone.tap(START);
  await phone.tap('포인트 받기');
  await phone.see('카브린런 룰렛 이벤트');
});

walkOnAndroid(
  'the back key has no effect while the wheel is turning, and closes the popups after that',
  async (launch) => {
    const phone = await launch(as('hong'));
    await phone.see('18,850');
    await phone.tap(START);
    await phone.pressBack();
    await phone.see(STILL_SPINNING);
    // The first round closes the prize. The press at its end opens the confirmation for the second
    // round, whose own press opens it once more for 취소 below.
    for (const popup of ['당첨!', SKIP]) {
      await phone.see(popup);
      await phone.pressBack();
      await phone.wait(500);
      assert.deepEqual([phone.shows(popup), Boolean(isLocked(phone))], [false, false]);
      await phone.tap(START);
    }
    await phone.tap('취소');
    await phone.pressBack();
    await phone.see(HOME);

    const poor = await launch(as('poor'));
    await poor.see('70');
    await poor.tap(START);
    await poor.pressBack();
    assert.deepEqual([poor.shows('포인트 부족'), Boolean(isLocked(poor))], [false, false]);
  },
);

walk('the popup with the prize turns the reminder on, and the switch turns it off', async (launch) => {
  const phone = await launch(as('hong'));
  await phone.see('18,850');
  await phone.tap(START);
  // Closing the popup without touching its reminder option is enough to turn the reminder on.
  await phone.tap('확인');
  await phone.see('10시에 잊지 않고 카브린런 알려드릴게요!');
  await phone.tap(REMINDER);
  await phone.see('카브린런 알림이 필요할 때 다시 ON 해주세요!');
  assert.deepEqual(switches(phone), [{ push_agree: true }, { push_agree: false }]);
  assert.deepEqual(phone.openedOutside, []);
});

walk('the switch of the reminder ignores the late answer to an earlier request', async (launch) => {
  const phone = await launch(as('hong'));
  await phone.see('18,850');
  const release = phone.holdReplies('attendance/my');
  const asked = phone.requests('attendance/my').length;
  await phone.goToBackground();
  await phone.comeToFront();
  // The status request must leave before the switch is tapped, so that its answer is the older one
  // when it is released.
  await phone.waitFor(() => phone.requests('attendance/my').length > asked);
  await phone.tap(REMINDER);
  await phone.see('10시에 잊지 않고 카브린런 알려드릴게요!');
  release();
  // Gives the late answer time to do harm before the switch is read.
  await phone.wait(1000);
  const { checked } = (await phone.see(REMINDER)).props.accessibilityState as { checked: boolean };
  assert.equal(checked, true);
});

// A request is expected only where the reminder and the permission disagree: off with permission
// turns it on, on without permission turns it off.
for (const [member, isGranted, expected] of [
  ['hong', true, [{ push_agree: true }]],
  ['hong', false, []],
  ['linked', true, []],
  ['linked', false, [{ push_agree: false }]],
] as const) {
  const state = member === 'hong' ? 'off' : 'on';
  walk(
    `after returning from the settings ${isGranted ? 'with' : 'without'} the permission, a reminder that was ${state} matches the permission`,
    async (launch) => {
      const phone = await launch({ ...as(member), permissions: { notifications: false } });
      await phone.sent('attendance/my');
      await phone.tap(REMINDER);
      // Without the permission, a tap leads to the settings and sends nothing yet.
      assert.deepEqual([phone.openedOutside, switches(phone)], [['app-settings:'], []]);
      // The app only checks the permission when the user returns for the first time.
      for (const notifications of [isGranted, !isGranted]) {
        await phone.goToBackground();
        phone.device.permissions.notifications = notifications;
        await phone.comeToFront();
        assert.deepEqual(switches(phone), expected);
      }
    },
  );
}
