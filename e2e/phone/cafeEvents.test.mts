/*
 * Taps through the cafe screens and compares the analytics events that the app passes to its
 * native modules with the expected ones, in their exact order. `follow` checks Airbridge step by
 * step: it taps a control and compares only the events added since. Braze events are read from the
 * whole record of the phone instead, after the steps that cause them. Steps that recur, such as
 * opening the menu of a cafe, are shared constants.
 */
import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import { walk } from './driver/walk';

type Data = Record<string, unknown>;
/** A control to tap, and the Airbridge events that must follow. Each has the form "name: action @screen". */
type Step = [control: Parameters<Phone['tap']>[0], ...events: string[]];

const member = 'hong@example.com';
/**
 * Both words are needed, because some events say forum where others say cafe, such as `view_forum`
 * and `view_cafe_detail`.
 */
const OF_CAFES = /cafe|forum/;
const CAFE_SHOWN = 'view_cafe_detail: 카페 상세 @cafe';
const MORE: Step = ['더보기', 'cafe_detail_more_click: 더보기 버튼 @cafe'];
const BACK_FROM_CAFE: Step = ['뒤로 가기', 'cafe_detail_back_click: 카페 뒤로가기 @cafe'];
const MANAGE: Step = [
  '수정하기',
  'cafe_detail_more_manage_click: 카페 수정하기 버튼 @cafe',
  'view_cafe_manage: 카페 정보 수정',
];

/**
 * An event without a screen gets no "@" part, as in "view_cafe_manage: 카페 정보 수정".
 */
const airbridgeEvents = (phone: Phone) =>
  (phone.calls('EventInteractor', 'trackEvent') as [string, Data, Data][])
    .filter(([name]) => OF_CAFES.test(name))
    .map(([name, { action }, { screen }]) => `${name}: ${action}${screen ? ` @${screen}` : ''}`);

/** Returns the Braze events about cafes. Replaces their times with "now". */
const brazeEvents = (phone: Phone) =>
  (phone.calls('BrazeReactBridge', 'logCustomEvent') as [string, Data][])
    .filter(([name]) => OF_CAFES.test(name))
    .map(([name, data]) => [name, JSON.parse(JSON.stringify({ ...data, created: data.created && 'now' }))]);

async function follow(phone: Phone, ...steps: Step[]): Promise<void> {
  for (const [control, ...events] of steps) {
    await phone.see(control);
    // Counted after the control is visible and before the tap. With 3 events so far, `slice(3)`
    // leaves those that came with the tap. A step that lists no events, such as `['뒤로 가기']`, thus
    // demands that nothing is logged.
    const before = airbridgeEvents(phone).length;
    await phone.tap(control);
    assert.deepEqual(airbridgeEvents(phone).slice(before), events);
  }
}

walk('the page of a cafe logs its opening and all taps, and shares its address', async (launch, system) => {
  const phone = await launch({ link: 'kavrin://forum/101', member });
  await phone.see('활동점수');
  assert.deepEqual(airbridgeEvents(phone), [CAFE_SHOWN]);

  await follow(phone, ['공유하기', 'cafe_detail_share_click: 카페 공유하기 @cafe']);
  // Each system shares through its own native module, but in both the first argument of the call
  // holds the message.
  const [[shared]] = (
    system === 'ios'
      ? phone.calls('ActionSheetManager', 'showShareActionSheetWithOptions')
      : phone.calls('ShareModule', 'share')
  ) as [[Data]];
  // The message is the name of the cafe, a line break and the address. The pattern leaves the host
  // open apart from its leading "m.", but fixes the path with the id 101.
  assert.match(String(shared.message), /^세차하는 사람들\nhttps?:\/\/m\.[^/]+\/forum\/101$/);

  await follow(
    phone,
    MORE,
    ['탈퇴하기', 'cafe_detail_more_quit_click: 탈퇴하기 버튼 @cafe'],
    ['가입하기', 'cafe_detail_join_click: 카페 가입하기 클릭 @cafe'],
    MORE,
    [
      '신고하기',
      'cafe_detail_more_report_click: 카페 신고하기 버튼 @cafe',
      'view_cafe_report: 카페 신고하기',
    ],
    ['뒤로 가기', 'cafe_report_back_click: 카페 신고 뒤로가기'],
  );
  // The same record is expected twice before the cafe is joined and once after.
  const record = ['view_forum', { forumName: '세차하는 사람들', forumId: 101 }];
  assert.deepEqual(brazeEvents(phone), [
    ['view_cafe_detail', { created: 'now', cafeId: 101 }],
    ['view_cafe_detail', { created: 'now' }],
    record,
    record,
    ['cafe_join_click', { action: '카페 가입하기 클릭' }],
    record,
    ['view_forum_report', { forumId: 101, forumName: '세차하는 사람들' }],
  ]);

  await phone.scroll('활동점수', 200);
  await phone.scroll('활동점수', 100);
  await follow(
    phone,
    ['맨 위로', 'cafe_top_click: 맨위로 버튼 @cafe'],
    ['카페에서 검색', 'cafe_detail_srch_button_click: 검색 버튼 @cafe'],
  );
});

walk('the list of cafes logs how a cafe is opened, and each step of creating one', async (launch) => {
  const phone = await launch({ link: 'kavrin://community/cafe', member });
  const askToCreate: Step = [
    '카페 만들기',
    'cafe_create_click: 카페 만들기 버튼 @cafe',
    'view_cafe_create_popup: 카페 만들기 팝업',
  ];
  await phone.see('모두보기');
  assert.deepEqual(airbridgeEvents(phone), ['view_cafe_landing: 카페 진입']);
  await follow(
    phone,
    [
      { role: 'button', name: '주말 번개 세단 모임' },
      'my_cafe_detail_click: 카페 상세 클릭 @cafe',
      CAFE_SHOWN,
    ],
    BACK_FROM_CAFE,
    [
      '모두보기',
      'my_cafe_all_click: 내 카페 모두보기 클릭 @cafe',
      'view_my_cafe_all: 내 카페 모두보기 목록 @cafe',
    ],
    ['세차하는 사람들', 'my_cafe_all_detail_click: 카페 상세 클릭 @cafe', CAFE_SHOWN],
    BACK_FROM_CAFE,
    ['뒤로 가기'],
    askToCreate,
    ['취소', 'cafe_create_popup_cancel_click: 팝업 뒤로가기 클릭'],
    askToCreate,
    ['카페 만들기', 'cafe_create_popup_confirm_click: 팝업 만들기 클릭', 'view_cafe_create: 카페 만들기'],
  );
  // Typing is done outside `follow`, which only taps. The text must still be there after the
  // cancelled step back below, since the cafe is then created from it.
  await phone.type('카페 이름', '새벽 세차단');
  await phone.type('카페 소개', '해 뜨기 전에 모여요');
  await follow(
    phone,
    ['중복 확인'],
    [
      '뒤로 가기',
      'cafe_create_back_click: 카페 만들기 뒤로가기',
      'view_cafe_create_back_popup: 카페 만들기 취소 팝업',
    ],
    ['취소', 'cafe_create_back_popup_cancel_click: 카페 만들기 뒤로가기 취소'],
    [{ role: 'button', name: '카페 만들기' }, 'cafe_create_create_click: 카페 만들기 클릭', CAFE_SHOWN],
  );
  // The filter looks at the name of an event, not at its data, so `view_cafe_detail` drops out
  // although it has a `created` key. The order matters here too: the completed creation is
  // expected before the click that started it.
  assert.deepEqual(
    brazeEvents(phone).filter(([name]) => name.includes('create')),
    [
      ['cafe_create_popup_confirm_click', { action: '팝업 만들기 클릭' }],
      ['view_create_forum', { mode: 'create' }],
      ['create_forum_complete', { created: 'now' }],
      ['cafe_create_create_click', { action: '카페 만들기 클릭' }],
    ],
  );
});

walk('each step of closing and reopening a cafe is logged', async (launch) => {
  const phone = await launch({ link: 'kavrin://forum/130', member: 'member47@example.com' });
  const askToReopen: Step = [
    '폐쇄 취소하기',
    'cafe_manage_cancel_delete_click: 폐쇄 취소하기 클릭',
    'view_cafe_cancel_delete_popup: 폐쇄 취소하기 팝업',
  ];
  await phone.see('활동점수');
  // The cafe is already due to be closed, so its page offers 폐쇄 취소하기 at first. The request is
  // cancelled once and then confirmed, after which the menu has to be opened again and the same
  // page offers 폐쇄하기. The last two steps tap equal texts: first the button of the page, then the
  // one in the popup.
  await follow(
    phone,
    MORE,
    MANAGE,
    askToReopen,
    ['취소', 'cafe_cancel_delete_popup_cancel_click: 폐쇄 취소하기 취소'],
    askToReopen,
    ['취소하기', 'cafe_cancel_delete_popup_confirm_click: 폐쇄 취소하기 확인'],
    MORE,
    MANAGE,
    ['폐쇄하기', 'cafe_manage_delete_click: 폐쇄하기 클릭', 'view_cafe_delete_popup: 폐쇄하기 팝업'],
    ['폐쇄하기', 'cafe_delete_popup_confirm_click: 폐쇄하기 확인'],
  );
});
