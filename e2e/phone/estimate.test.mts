/*
 * Goes from price calculators and consultation forms to the list of estimates, as a member and as
 * a guest. Several walks hold a reply, or swap one route of the service for a wrapped one, to
 * reach moments that are hard to hit otherwise: repeated taps, a lost request, an answer that
 * arrives when another calculator is on top. Web pages take part through messages such as
 * `estimateList` and `back`. The checks read the screen, the page's address or the recorded
 * requests.
 */
import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import { signIn } from './driver/signIn';
import { walk } from './driver/walk';
import { calculator } from '../../service/features/calculator';
import { estimateBox } from '../../service/features/estimateBox';
import { type ServiceRequest } from '../../service/http';
import type { CalculatorCarInfo } from '../../src/estimate/calculator/types';

const ACCEPT = '원클릭 상담 신청';
const SUBMIT = 'v7-compatible-buy-multiple-request';
/** The newest request of this member is for car 1029, paid by instalments. */
const member = 'hong@example.com';
/**
 * The config arrives as JSON text. It maps the requested car 1029 to the offered car 1155, on
 * condition that the request is paid by instalments, which holds for this member.
 */
const remoteConfig = {
  pro_estimate_recommend_car: JSON.stringify({ 1029: 1155, condition: { buyTypeList: ['할부'] } }),
};

walk(
  'after a consultation, several taps on the one-click offer send only one request for the other car',
  async (launch) => {
    const phone = await launch({ member, remoteConfig, link: 'kavrin://new-car-consulting-landing' });
    await phone.tap('구매상담 신청하고 견적 받아보기');
    await (await phone.page()).post({ target: 'estimateList' });
    await phone.see(/현대 그랜저와\s가장 많이 비교된 차량/);
    await phone.see('할부(48개월 / 선납금 30%)');

    // While this answer is held, the first tap cannot finish, so the other two taps hit a request
    // in progress. Without the hold they might come too late to test anything.
    const release = phone.holdReplies('app/user/info');
    await phone.tap(ACCEPT, { times: 3 });
    await phone.see('불러오는 중');
    release();
    await phone.see('신청이 완료되었습니다.');
    await phone.seeNo(ACCEPT);
    await phone.see(/^기아 K8/);

    const [request, ...others] = phone.requests(SUBMIT);
    assert.deepEqual(others, []);
    assert.equal(request?.headers.authorization, 'Bearer kavrin-member-1');
    assert.ok(request.headers['x-orvik-device-id']);
    assert.equal(request.headers['x-kvr-os'], undefined);
    // The terms are those on the screen: 48 months and a deposit of 30%. The monthly payment may
    // be any six digits. As this matches JSON text, the order of the keys counts too.
    assert.match(
      JSON.stringify(request.body),
      /"buy_type":2,"detail":\{"term":48,"deposit":30,"monthly_pay":\d{6}\}/,
    );
  },
);

walk('a one-click request that got lost asks for confirmation before it is sent again', async (launch) => {
  let isFirst = true;
  const [route] = estimateBox.filter(({ path }) => path.includes(SUBMIT));
  // The first call returns a cut connection without running the real handler, so the service has
  // not processed the request. Later calls go through.
  const lose = async (request: ServiceRequest) => {
    if (!isFirst) return route!.handle(request);
    isFirst = false;
    return { isCutOff: true };
  };
  const overrides = [{ ...route!, handle: lose }];
  const phone = await launch({
    member,
    remoteConfig,
    overrides,
    link: 'kavrin://new-car-consulting-landing',
  });
  await phone.tap('구매상담 신청하고 견적 받아보기');
  await (await phone.page()).post({ target: 'estimateList' });
  await phone.tap(ACCEPT);
  await phone.see(/처리되었는지 확인하지 못했습니다/);
  await phone.wait(2000);
  await phone.tap(ACCEPT);
  await phone.see(/앞서 신청한 상담이 접수되었는지 확인되지 않았습니다/);
  // The lost request is counted too. The second tap has only brought up the question, so the count
  // is still 1 and becomes 2 after the user confirms.
  assert.equal(phone.requests(SUBMIT).length, 1);
  await phone.tap('다시 신청');
  await phone.see('신청이 완료되었습니다.');
  assert.equal(phone.requests(SUBMIT).length, 2);
});

walk('the list of estimates reloads when it is focused again, and its tooltip disappears', async (launch) => {
  const phone = await launch({ member, link: 'kavrin://estimates' });
  await phone.see(/1DAY 차량 판매/);
  await phone.wait(3500);
  assert.equal(phone.shows(/1DAY 차량 판매/), false);
  await phone.goToBackground();
  await phone.comeToFront();
  // Opening the list made the first request and coming to the front makes the second; the return
  // from the consultation page makes the third.
  await phone.waitFor(() => phone.requests('user/car/request/0').length === 2);
  await phone.tap('신차 구매 상담 신청');
  await (await phone.page()).post({ target: 'back' });
  await phone.waitFor(() => phone.requests('user/car/request/0').length === 3);
});

walk('a link opens the price calculator on the right tab', async (launch) => {
  const phone = await launch({ link: 'kavrin://estimate-calculator/1223/lease?from=push' });
  await phone.tap('60개월');
  await phone.tap('리스 견적 계산하기');
  await phone.see('757,000원');
});

walk(
  'a price calculator that stays open overnight keeps its prices, but a new one shows the current prices',
  async (launch) => {
    let price = 75_300_000;
    const [route] = calculator.filter(({ path }) => path.endsWith('calculator-car-info'));
    // Reads `price` at the time of the request, so that assigning the variable later changes the
    // next answer. The rest of the answer comes from the real handler.
    const handle = async (request: ServiceRequest) => {
      const info = (await route!.handle(request)).body as unknown as CalculatorCarInfo;
      return { body: { ...info, car_basic_info: { ...info.car_basic_info, price } } };
    };
    const link = 'kavrin://estimate-calculator/1361';
    const phone = await launch({ link, overrides: [{ ...route!, handle }] });
    await phone.tap(/^메탈릭 페인트/);
    // Picks amounts of at least nine digits and commas: '75,300,000원' has ten and passes, while a
    // monthly '757,000원' has seven and does not.
    const total = () => phone.texts().filter((text) => /^[\d,]{9,}원$/.test(text));
    const before = total();
    price = 74_300_000;
    await phone.goToBackground();
    await phone.wait(8 * 3_600_000);
    await phone.comeToFront();
    await phone.setOnline(false);
    await phone.setOnline(true);
    await phone.wait(1000);
    assert.deepEqual(total(), before);
    await phone.tap('뒤로 가기');
    await phone.openLink(link.replace('kavrin://', ''));
    // The same option has to be chosen again, or the totals would differ because of the paint and
    // not the price.
    await phone.tap(/^메탈릭 페인트/);
    assert.notDeepEqual(total(), before);
  },
);

async function signInAsGuest(phone: Phone): Promise<void> {
  await phone.type(/휴대/, '01000009001');
  await phone.type('비밀번호를 입력해주세요.', '1234');
  await phone.tap('견적함 보기');
  await phone.see('기아 스포티지 24년식');
}

walk('a guest stays logged in until the list of estimates is closed', async (launch) => {
  // The link carries the token of guest 9002, but the number typed belongs to guest 9001, whose
  // car is then expected.
  const phone = await launch({ link: 'kavrin://estimates/true?tokenFromWebview=kavrin-guest-9002' });
  await signInAsGuest(phone);
  await phone.goToBackground();
  await phone.comeToFront();
  await phone.see('기아 스포티지 24년식');
  await phone.restart({ link: 'kavrin://estimates/true' });
  await phone.see('기아 스포티지 24년식');
  await phone.tap('뒤로 가기');
  await phone.openLink('kavrin://estimates/true');
  await phone.see('견적함 보기');
});

walk('a link to the estimates of guests shows nothing of a member', async (launch) => {
  const phone = await launch({ member, link: 'kavrin://new-car-consulting-landing' });
  await phone.openLink('kavrin://estimates');
  await phone.see(/^매칭 /);
  await phone.openLink('kavrin://estimates/true');
  await phone.see('비회원 상담 신청 확인');
  assert.equal(phone.shows(/^매칭 /), false);
});

walk('a guest who uses another phone number for another request sees the new request', async (launch) => {
  const phone = await launch({ link: 'kavrin://new-car-consulting-landing' });
  await phone.tap('비회원 상담신청');
  await (await phone.page()).post({ target: 'estimateList', guestToken: 'kavrin-guest-9002' });
  await phone.see('회원가입 후, 해당 견적을 다시 볼 수 있습니다.');
  await phone.tap('신차 구매 상담 신청');
  await (await phone.page()).post({ target: 'estimateList', guestToken: 'kavrin-guest-9001' });
  await phone.see('기아 스포티지 24년식');
});

for (const isAway of [true, false])
  walk(
    `a price calculator that was opened offline can be reloaded, if the app was in the ${isAway ? 'background' : 'foreground'} meanwhile`,
    async (launch) => {
      const phone = await launch({
        isOnline: false,
        link: 'kavrin://estimate-calculator/1361',
        expectedReports: /Network Error/,
      });
      await phone.see('견적을 불러오지 못했습니다.');
      if (isAway) await phone.goToBackground();
      // Goes online between the two other steps, so in the first case the app is not in front when
      // the connection returns.
      await phone.setOnline(true);
      if (isAway) await phone.comeToFront();
      await phone.tap('다시 시도하기');
      await phone.see({ role: 'tab', name: '리스' });
    },
  );

walk(
  "a login above a guest's list of estimates keeps the list, and closing the list keeps the member logged in",
  async (launch) => {
    const phone = await launch({ link: 'kavrin://estimates/true' });
    await signInAsGuest(phone);
    await phone.openLink('emailLogin?routeName=opener');
    await signIn(phone);
    await phone.see('기아 스포티지 24년식');
    await phone.tap('뒤로 가기');
    await phone.openLink('kavrin://estimates');
    await phone.see('BMW 5시리즈 24년식');
  },
);

walk('an open consultation stays below one about another car', async (launch) => {
  const phone = await launch({ member, link: 'kavrin://estimate-calculator/1361' });
  const consult = async () => {
    await phone.tap({ role: 'tab', name: '리스' });
    await phone.tap('리스 견적 계산하기');
    await phone.tap('입력한 조건으로 구매 상담 신청하기');
    const page = await phone.page();
    await page.post({ target: 'newWindow' });
    return page;
  };
  await consult();
  await phone.tapPush({ deeplink: 'kavrin://estimate-calculator/1029' });
  await phone.see('현대 그랜저 2024년식');
  // Closes the second consultation by its own message. The step back then removes the calculator
  // above, and the page that is left must still be about 1361.
  await (await consult()).post({ target: 'back' });
  await phone.see('현대 그랜저 2024년식');
  await phone.goBack();
  assert.match((await phone.page()).url(), /id_cargrade=1361/);
});

const calculatorOf = (gradeId: number) => ({ deeplink: `kavrin://estimate-calculator/${gradeId}` });
const RENT = { role: 'tab', name: '렌트' };
const LEASE = { role: 'tab', name: '리스' };

walk('a price calculator keeps its estimate while another car is calculated above', async (launch) => {
  const phone = await launch({ member, link: calculatorOf(1361).deeplink });
  for (const step of [/^메탈릭 페인트/, LEASE, '36개월']) await phone.tap(step);
  const release = phone.holdReplies('register-tax');
  await phone.tap('리스 견적 계산하기');

  await phone.tapPush(calculatorOf(1029));
  // The answer arrives now. It belongs to the calculator below, not to the focused one.
  release();
  for (const step of ['파노라마 선루프', RENT, '60개월', '렌트 견적 계산하기']) await phone.tap(step);
  await phone.see('최저 월납입금');
  await phone.goBack();
  await phone.see('견적 계산 결과');
  await phone.see('71,200,000원');
  await phone.tap('입력한 조건으로 구매 상담 신청하기');
  const { searchParams } = new URL((await phone.page()).url());
  // These are the values of the lower calculator. Had the upper one leaked in, they would show car
  // 1029 and 60 months, and rent instead of lease, for which `pay_type` is 4 and not 3.
  assert.deepEqual(
    ['id_cargrade', 'pay_type', 'duration', 'options'].map((name) => searchParams.get(name)),
    ['1361', '3', '36', '[3038]'],
  );
});

walk('payment terms that load late belong to the calculator that has requested them', async (launch) => {
  const phone = await launch({ link: calculatorOf(1361).deeplink });
  await phone.see(LEASE);
  // From here the terms of both calculators opened next are held. When they arrive, car 1051 is
  // already closed, and its answer must not take the rent tab from car 1029.
  const release = phone.holdReplies('request-prepare');
  await phone.tapPush(calculatorOf(1029));
  await phone.see('현대 그랜저 2024년식');
  // This car can only be paid by instalments with a card.
  await phone.tapPush(calculatorOf(1051));
  await phone.see(/CASPER/);
  await phone.goBack();
  release();
  await phone.tap(RENT);
  await phone.see('60개월');

  // Now only car 1051 is waiting. Its answer comes when 1029, whose terms have loaded, is in front
  // again.
  const releaseOther = phone.holdReplies('request-prepare');
  await phone.tapPush(calculatorOf(1051));
  await phone.see(/CASPER/);
  await phone.goBack();
  releaseOther();
  await phone.wait(1000);
  assert.ok(phone.shows(RENT));
  await phone.goBack();
  await phone.see(LEASE);
});
