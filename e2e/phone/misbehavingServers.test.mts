import assert from 'node:assert/strict';

import {
  BROKEN_TEXT,
  FAILURES,
  FALSE_ANSWER,
  HOLLOW_ANSWERS,
  INCOMPLETE_ANSWERS,
  LOAD_FAILURE,
  MISBEHAVIOURS,
  createMisbehavingServers,
} from '../misbehavingServers';
import { EVENT_PAGE, MEMBER } from '../sampleAddresses';
import type { Phone } from './driver/phone';
import { HOME, walkOnAndroid } from './driver/walk';
import type { RouteTarget } from '../../src/core/navigation/routeParams';

type Form = {
  link: string;
  member?: string;
  /** The buttons that lead from the first screen to the form. */
  way?: string[];
  typed: Record<string, string>;
  button: string;
  /** The text that appears when the server has received the form. */
  result: string | RegExp;
  /** True if the app only needs the status of the answer, and ignores its content. */
  needsNoData?: boolean;
};

const FORMS: Record<string, Form> = {
  'a login': {
    link: 'emailLogin',
    typed: { '이메일을 입력해주세요.': MEMBER, '비밀번호를 입력해주세요.': 'abcd123!' },
    button: '로그인',
    result: '상담없이 직접 계산하기',
  },
  'a post': {
    link: 'community/write/1/13',
    member: MEMBER,
    typed: { 제목: '주말 세차', 내용: '비가 와도 합니다' },
    button: '작성완료',
    result: '댓글 입력',
  },
  'a comment': {
    link: 'community/13/1132',
    member: MEMBER,
    typed: { '댓글 입력': '잘 읽었습니다' },
    button: '댓글 등록',
    result: '댓글이 작성되었습니다.',
    needsNoData: true,
  },
  "a cafe's name": {
    link: 'community/cafe',
    member: 'new@example.com',
    way: ['카페 만들기', '카페 만들기'],
    typed: { '카페 이름': '새벽 세차단' },
    button: '중복 확인',
    result: '사용 가능한 카페명입니다.',
    needsNoData: true,
  },
  'a report': {
    link: 'forum/101',
    member: 'new@example.com',
    way: ['더보기', '신고하기'],
    typed: { '신고 사유를 입력해주세요': '광고뿐이에요' },
    button: '카페 신고하기',
    result: '상담없이 직접 계산하기',
    needsNoData: true,
  },
  'a question to the owners': {
    link: 'car-match/1029/1666',
    member: MEMBER,
    way: ['오너들에게 물어보기'],
    typed: { 예산: '3억', 내용: '둘 다 타 보신 분' },
    button: '물어보기',
    result: '댓글 입력',
  },
};

const AGAIN = /^다시 (등록|만들기)$/;

async function send(phone: Phone, { button }: Form): Promise<void> {
  const asked = () => phone.service.requests.filter(({ role }) => role !== 'device').length;
  const before = asked();
  await phone.tap({ role: 'button', name: button });
  await phone.waitFor(() => asked() > before || phone.shows(AGAIN), 'the request');
  await phone.seeNo('불러오는 중');
  // An earlier attempt may have reached the server, so the app asks before it sends the form again.
  if (phone.shows(AGAIN)) {
    await phone.tap(AGAIN);
    await phone.seeNo('전송 중');
  }
}

for (const [name, form] of Object.entries(FORMS)) {
  walkOnAndroid(`${name} keeps its text while the servers fail, and can be sent later`, async (launch) => {
    const servers = createMisbehavingServers();
    const phone = await launch({
      link: `kavrin://${form.link}`,
      member: form.member,
      overrides: servers.overrides,
    });
    for (const step of form.way ?? []) await phone.tap(step);
    for (const [field, text] of Object.entries(form.typed)) await phone.type(field, text);

    for (const trouble of form.needsNoData ? FAILURES : [...FAILURES, ...HOLLOW_ANSWERS]) {
      servers.trouble = MISBEHAVIOURS[trouble];
      await send(phone, form);
      assert.doesNotMatch(phone.texts().join('\n'), BROKEN_TEXT);
      assert.ok(!phone.shows(form.result), `Taken for done when the servers ${trouble}.`);
      if (phone.shows('확인')) await phone.tap('확인');
      const inputs = phone.findAll({ role: 'textbox' }).map(({ props }) => props.text);
      for (const text of Object.values(form.typed))
        assert.ok(inputs.includes(text), `"${text}" is lost when the servers ${trouble}.`);
      await phone.wait(3000);
    }

    servers.trouble = undefined;
    await send(phone, form);
    await phone.see(form.result);
  });
}

/** The screens that request data, but have no address. The browser tests open all others. */
const WITHOUT_ADDRESS: RouteTarget[] = [
  ['Main', { screen: 'TabRecommend', params: { screen: 'BrandList' } }],
  ['Main', { screen: 'TabSearch', params: { screen: 'Search', params: { initIdx: 1 } } }],
  ['Main', { screen: 'TabSearch', params: { screen: 'Search', params: { initIdx: 2 } } }],
  ['Main', { screen: 'TabSearch', params: { screen: 'ElectricSearchResult' } }],
  ['Main', { screen: 'CommunityRefine', params: { screen: 'Notice' } }],
  ['Main', { screen: 'TabMyPage', params: { screen: 'MyPage', params: { tabIndex: 1 } } }],
  ['BrandPriceMain', { idCarBrand: 'electric', isEv: true }],
  ['CommentDetail', { type: 13, contentId: 1132, commentId: 1 }],
  ['MyActivity'],
  ['Setting'],
  ['AppPush'],
  ['User', { screen: 'AccountModify' }],
  ['Cafe', { screen: 'CafeCreate', params: { mode: 'create' } }],
  ['BestShotWrite'],
  ['CarPlateForm'],
  ['MyCarPrice', { form: { licensePlate: '12가3456', userName: null, isPrivately: true } }],
];
/** Milliseconds that a request needs with all its retries. */
const RETRIES = 10_000;
/**
 * Matches the reports that the app sends on purpose about bad answers. A mistake in the app's own code is a
 * `TypeError`.
 */
const BAD_REPLY = /^Error: /;

for (const [name, trouble] of Object.entries(MISBEHAVIOURS)) {
  walkOnAndroid(
    `the app starts, and screens without an address do not crash, when all servers ${name}`,
    async (launch) => {
      const servers = createMisbehavingServers();
      const phone = await launch({
        member: MEMBER,
        overrides: servers.overrides,
        expectedReports: BAD_REPLY,
      });
      servers.trouble = trouble;
      await phone.restart();
      await phone.see(HOME);
      const faults: string[] = [];
      const isFailure = FAILURES.some((failure) => failure === name);
      const isIncomplete = INCOMPLETE_ANSWERS.some((answer) => answer === name);
      for (const [navTarget, navParams] of WITHOUT_ADDRESS) {
        const note = (fault: unknown) => faults.push(`${navTarget} ${JSON.stringify(navParams)}: ${fault}`);
        servers.trouble = undefined;
        await phone.openLink(`web/${EVENT_PAGE}/News`);
        const page = await phone.page();
        servers.trouble = trouble;
        await page.post({ target: 'navigateInApp', navTarget, navParams });
        await phone.wait(RETRIES).catch(note);
        if (phone.shows('News')) note('did not open');
        if (phone.findAll({ role: 'progressbar' }).length > 0) note('never stops loading');
        phone
          .texts()
          .filter(
            (text) =>
              BROKEN_TEXT.test(text) ||
              (isFailure && FALSE_ANSWER.test(text)) ||
              (isIncomplete && LOAD_FAILURE.test(text)),
          )
          .forEach(note);
        // If all texts are missing in the answer, a row has no name. That is no fault of the app.
        if (name !== 'answer null for texts') phone.unnamedControls().forEach(note);
      }
      assert.deepEqual(faults, []);
    },
  );
}
