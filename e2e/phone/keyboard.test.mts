/*
 * Checks that controls stay reachable while the keyboard opens and closes, and that the focus
 * follows the user's actions. Several tests emit the keyboard's events with coordinates of their
 * own and compare the layout before and after. roomAround measures the space reserved below a
 * control, while readEnd measures where its lower edge is on the screen. The remaining tests type
 * or tap, and watch the keyboard or the commands that remove the focus.
 */
import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import { walk, walkOnAndroid } from './driver/walk';
import { INSETS, SCREEN } from './fakes/device';
import { flatten } from './fakes/views';

const HEIGHT = 300;
/**
 * screenY is the upper edge of the keyboard, so it lies 300 points above the bottom of the screen.
 */
const endCoordinates = { screenX: 0, screenY: SCREEN.height - HEIGHT, width: SCREEN.width, height: HEIGHT };

/** Returns the free space below a control, and whether iOS adds space for the keyboard itself. */
async function roomAround(phone: Phone, control: string) {
  const found = await phone.see(control);
  const { ancestors } = flatten(phone.findAll({}).slice(0, 1)).find(({ view }) => view === found)!;
  // Adds up the bottom padding of all ancestors and the bottom distance of those with an absolute
  // position. For example, a padding of 16 inside a view with bottom: 20 gives 36. Missing values
  // count as 0.
  return {
    padding: ancestors.reduce(
      (sum, { props }) =>
        sum +
        Number(props.paddingBottom ?? 0) +
        (props.position === 'absolute' ? Number(props.bottom ?? 0) : 0),
      0,
    ),
    hasInsets: ancestors.some(({ props }) => props.automaticallyAdjustKeyboardInsets),
  };
}

const SCREENS = [
  { name: 'the comment field', link: 'community/13/1132', control: '댓글 입력', isLifted: true },
  { name: "the editor's toolbar", link: 'community/write/1/13', control: '링크 첨부', isLifted: true },
  {
    name: "a cafe's form",
    link: 'forum/115',
    taps: ['활동점수', '더보기', '수정하기'],
    control: '카페 소개',
  },
  { name: "an invited friend's form", link: 'invited-guest?referral=KVR0037B', control: '인증하기' },
  { name: 'the login', link: 'emailLogin', member: '', control: '로그인' },
  {
    name: 'the form for a forgotten password',
    link: 'emailLogin',
    member: '',
    taps: ['로그인', '비밀번호 찾기'],
    control: '인증하기',
  },
  {
    name: 'the plate form',
    link: 'mypage',
    member: 'new@example.com',
    taps: ['설정', '내차시세'],
    control: '시세 조회하기',
  },
  {
    name: 'the mileage sheet',
    link: 'myCarPrice',
    taps: ['42,000km', '수정'],
    control: '수정하기',
    isLifted: true,
  },
];

for (const { name, link, member = 'hong@example.com', taps = [], control, isLifted } of SCREENS) {
  walk(`${name} stays above the keyboard`, async (launch, system) => {
    const phone = await launch({ member, link: `kavrin://${link}` });
    // The first entry is only awaited, as a sign that the screen is ready. The loop taps the
    // entries after it.
    if (taps.length > 0) await phone.see(taps[0]!);
    for (const tap of taps.slice(1)) await phone.tap(tap);
    // The test emits the keyboard's "Will" events on iOS and its "Did" events on Android.
    const moment = system === 'ios' ? 'Will' : 'Did';
    // Some screens open the keyboard at once. Close it first.
    await phone.emit(`keyboard${moment}Hide`, { endCoordinates });
    const before = await roomAround(phone, control);

    await phone.emit(`keyboard${moment}Show`, { endCoordinates });
    // On iOS the system itself scrolls the content of screens that don't move up with the keyboard.
    const hasInsets = system === 'ios' && !isLifted;
    // On iOS the keyboard's height includes the strip of the home indicator, which the screen
    // already leaves free. With a strip of 34 points, only 266 of the 300 would be added.
    const overlap = system === 'ios' ? HEIGHT - INSETS.ios.bottom : HEIGHT;
    const padding = before.padding + (hasInsets ? 0 : overlap);
    // Exactly one mechanism may make room. Padding together with the system's insets would move
    // the content twice.
    assert.deepEqual(await roomAround(phone, control), { padding, hasInsets });

    await phone.emit(`keyboard${moment}Hide`, { endCoordinates });
    // Closing must restore the first measurement exactly, so no padding may be left over.
    assert.deepEqual(await roomAround(phone, control), before);
  });
}

/** Returns the position of the control's lower edge on the screen. */
async function readEnd(phone: Phone, control: string): Promise<number> {
  const [, y, , height] = phone.renderer.host.getBoundingClientRect(await phone.see(control));
  return y + height;
}

walk('a new post fills the whole screen while the keyboard is still closing', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://community/write/1/13' });
  await phone.type('제목', '주말 세차');
  await phone.type('내용', '본문');
  await phone.tap('작성완료');
  // No event for a closed keyboard is emitted before this check. The comment field must still end
  // within 100 points of the screen's lower edge.
  assert.ok((await readEnd(phone, '댓글 입력')) > SCREEN.height - 100);
});

walk(
  'on a small phone, every field for finding a password is visible while the user types',
  async (launch) => {
    const phone = await launch({
      link: 'kavrin://emailLogin',
      screen: { ...SCREEN, width: 360, height: 640 },
    });
    await phone.tap('비밀번호 찾기');
    await phone.type('이메일을 입력해주세요.', 'hong@example.com');
    // A tap outside the field removes the focus. Only then does the app ask the server if it knows the address.
    await phone.tap({ type: 'RCTText', name: '이메일' });
    await phone.type('인증번호를 입력해주세요.', '123456');
  },
);

for (const [link, opener, lowest] of [
  ['community/13/1132', '게시글 메뉴', '취소'],
  ['car-match/1029/1666', '오너들에게 물어보기', '물어보기'],
] as const) {
  walkOnAndroid(`above the keyboard, "${opener}" has no extra space for the system bar`, async (launch) => {
    const phone = await launch({
      member: 'hong@example.com',
      link: `kavrin://${link}`,
    });
    await phone.tap(opener);
    const before = await readEnd(phone, lowest);
    // Here the keyboard stands on top of the system bar, so its upper edge is higher by the height
    // of that bar. The lowest entry must still rise by just 300 points, because it was above the
    // bar before.
    const screenY = SCREEN.height - INSETS.android.bottom - HEIGHT;
    await phone.emit('keyboardDidShow', { endCoordinates: { ...endCoordinates, screenY } });
    assert.equal(before - (await readEnd(phone, lowest)), HEIGHT);
  });
}

walkOnAndroid('no space for the keyboard remains after the activity was destroyed', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://community/13/1132' });
  const before = await readEnd(phone, '댓글 입력');
  await phone.emit('keyboardDidShow', { endCoordinates });
  // Android closes the keyboard here without an event.
  await phone.recreateActivity();
  // Since no hide event arrives, the app has to drop the reserved space by itself when the
  // activity is created again.
  assert.equal(await readEnd(phone, '댓글 입력'), before);
});

walkOnAndroid(
  'after the back key has closed the keyboard, a tap beside the text opens it again',
  async (launch) => {
    const phone = await launch({ member: 'hong@example.com', link: 'kavrin://community/write/1/13' });
    await phone.type('내용', '본문');
    // The keyboard closes, but the field still has the focus.
    await phone.emit('keyboardDidHide', { endCoordinates: { ...endCoordinates, height: 0 } });
    await phone.tap({ type: 'RCTText', name: '내용' });
    // A finite upper edge means that the keyboard is open. Focusing the field once more isn't
    // enough if the app skips fields that already have the focus.
    assert.ok(phone.renderer.keyboard.top < Infinity);
  },
);

walk('sending a comment closes the keyboard, but a late answer does not close it again', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://community/13/1132' });
  await phone.type('댓글 입력', '잘 읽었습니다.');
  // Holds back the server's answer until release is called, so that the user can move on to
  // another screen first.
  const release = phone.holdReplies('13/1132/comment');
  const blurs = () => phone.commands('blur').length;
  const before = blurs();
  await phone.tap('댓글 등록');
  assert.equal(blurs(), before + 1);

  await phone.openLink('kavrin://keywordSearch');
  await phone.type('찾고있는 모델이 있나요?', '아반');
  // Counts again after typing in the search field, so that only a blur caused by the late answer
  // can fail the test.
  const typing = blurs();
  release();
  await phone.see('댓글이 작성되었습니다.');
  assert.equal(blurs(), typing);
});
