/*
 * Renders everything about money on a car's page: the price with its conditions, the monthly
 * plans, the yearly costs and the bar for an estimate or a consultation. The amounts come from the
 * car's grade and from the calculations in `cars/money`; this code decides which of them to show.
 * The sale state controls most of that: a reason for not offering the car removes the conditions,
 * the plans and the estimate buttons. The buttons carry messages that combine an action for the
 * app with a click report.
 */
import {
  hasPrice,
  formatManwon,
  getModelName,
  formatCurrentPrice,
  getSaleState,
  formatWon,
} from './carTexts';
import { factList, icon, linkRow, messageAttribute, section } from './parts';
import type { Visit } from './visit';
import { formatDiscountRate, isElectric, type Car } from '../../cars/catalogue';
import {
  monthlyPriceOf,
  calculateRegistrationTax,
  calculateSubsidy,
  getUsualTerm,
  calculateYearlyFuelCost,
  calculateYearlyInsurance,
  calculateYearlyTax,
} from '../../cars/money';
import { markup } from '../markup';
import type { Message } from '../messages';

/** The fields of a message that report a click to both analytics services. */
function createClickReport(name: string, action: string, car: Car) {
  // Both services get the same data object. `action` tells apart the buttons that share an event
  // name.
  const data = { action, gradeId: car.grade.id, model: getModelName(car) };
  return { eventTitle: { airbridge: name, braze: name }, eventData: data, brazeData: data };
}

/**
 * `payType` selects the kind of calculation, while `action` goes only into the click report. Two
 * buttons can therefore open the same calculation and still be counted separately.
 */
const createCalculatorMessage = (car: Car, payType: string, action: string): Message => ({
  target: 'calculator',
  gradeId: car.grade.id,
  payType,
  ...createClickReport('car_detail_estimate_click', action, car),
});

const createConsultingMessage = (car: Car): Message => ({
  target: 'consulting',
  url: `/consulting?id_cargrade=${car.grade.id}`,
  from: 'car_detail',
  ...createClickReport('car_detail_consulting_click', '구매 상담', car),
});

/** The price with its discounts, subsidies and taxes. A car that is not for sale has only the price. */
export function renderPrice({ car, city, district }: Visit) {
  const { price: listPrice, discountCash, discountFinance } = car.grade;
  const { tone, notOfferedReason } = getSaleState(car);
  // For cars that aren't electric this is false, so no subsidy is calculated and its row
  // disappears.
  const subsidy = isElectric(car) && calculateSubsidy(car, city, district);
  // A discount of 0 passes through `&&` as 0, and `factList` leaves out such a row. With a list
  // price of 40,000,000 won and a finance discount of 2,000,000, the second row stands for
  // 38,000,000 won. `trim` removes the space that an empty district would leave inside the
  // brackets.
  const conditions = factList([
    ['현금 할인', discountCash && `-${formatManwon(discountCash)}`],
    // This discount replaces the cash discount. The row shows the final price, because a second discount would look as if
    // the buyer got both.
    ['제조사 금융으로 사면', discountFinance && formatManwon(listPrice - discountFinance)],
    [`전기차 보조금 (${`${city} ${district}`.trim()})`, subsidy && `${formatManwon(subsidy)} 별도 지원`],
    ['예상 취등록세', formatWon(calculateRegistrationTax(car))],
  ]);
  // Only the cash discount crosses out the list price and adds a percentage. The finance discount
  // changes neither, since it depends on how the buyer pays.
  return markup`
<div class="price">
  ${discountCash > 0 && markup`<del>${formatManwon(listPrice)}</del>`}
  <p class="amount ${tone}">
    ${discountCash > 0 && markup`<em>${formatDiscountRate(car)}%</em>`} ${hasPrice(car) ? formatCurrentPrice(car) : '가격 미정'}
  </p>
  ${!notOfferedReason && conditions}
  ${!notOfferedReason && car.brand.notice && markup`<p class="notice">${icon('megaphone')} <span><b>${car.brand.name} 소식</b> ${car.brand.notice}</span></p>`}
</div>`;
}

/**
 * `buyType` is the key for the functions in `cars/money`, and `payType` the one for the calculator
 * message. They are not interchangeable: the first plan is spelled `instalment` in one and
 * `installment` in the other.
 */
const PLANS = [
  { buyType: 'instalment', payType: 'installment', title: '할부', detail: '내 명의로 소유' },
  { buyType: 'lease', payType: 'lease', title: '리스', detail: '세금 포함' },
  { buyType: 'rent', payType: 'rent', title: '렌트', detail: '세금·보험 포함' },
] as const;

export function renderMonthlyPrices({ car }: Visit) {
  // This removes the whole section, including the buttons for card and cash payment.
  if (getSaleState(car).notOfferedReason) return null;
  const rows = PLANS.map(({ buyType, payType, title, detail }) => {
    // A plan without an amount, or with an amount of 0, gets no row. The two buttons below the
    // plans don't depend on this.
    const amount = monthlyPriceOf(car, buyType);
    if (!amount) return null;
    return linkRow({
      title,
      detail: `${getUsualTerm(car, buyType)}개월 · ${detail}`,
      value: markup`<span class="value"><small>월</small> ${formatWon(amount)}</span>`,
      message: createCalculatorMessage(car, payType, title),
    });
  });
  return section(
    '한 달에 얼마일까요?',
    markup`
<div class="plans">${rows}</div>
<div class="buttons">
  <button class="outlined" ${messageAttribute(createCalculatorMessage(car, 'adInstallment', '카드 할부'))}>카드 할부 계산</button>
  <button class="outlined" ${messageAttribute(createCalculatorMessage(car, 'cash', '일시불'))}>일시불 계산</button>
</div>`,
    '선납금 또는 보증금 30%, 가장 저렴한 금융사 기준이에요.',
  );
}

/** The yearly costs of fuel, insurance and tax, with a bar that shows their shares. */
export function renderYearlyCosts({ car }: Visit) {
  // Here the price counts and not the sale state, so a discontinued car with a price still shows
  // what it costs to run.
  if (!hasPrice(car)) return null;
  const costs = [
    [isElectric(car) ? '충전비' : '연료비', calculateYearlyFuelCost(car)],
    ['보험료', calculateYearlyInsurance(car)],
    ['자동차세', calculateYearlyTax(car)],
  ] as const;
  // Costs of 1,200,000, 800,000 and 500,000 won give a total of 2,500,000. The bar needs no
  // percentages: each amount is used directly as a `flex` value, and the browser divides the width
  // into 48, 32 and 20 percent.
  const total = costs.reduce((sum, [, amount]) => sum + amount, 0);
  const rows = costs.map(([name, amount]) => [name, formatWon(amount)] as const);
  return section(
    `1년 유지비 약 ${formatManwon(total)}`,
    markup`
<div class="shares" aria-hidden="true">${costs.map(([, amount]) => markup`<i style="flex: ${amount}"></i>`)}</div>
${factList(rows, 'facts legend')}`,
    '한 해 20,000km를 달릴 때의 예상 금액이에요.',
  );
}

/** The bar at the bottom, with the buttons for an estimate and a consultation, or the reason why there are none. */
export function renderBuyBar({ car }: Visit) {
  // The reason replaces both buttons with a jump to the chapter `others`. Otherwise the estimate
  // button opens the same calculation as the instalment plan, but reports a different action.
  const { notOfferedReason } = getSaleState(car);
  return markup`
<footer>
  ${
    notOfferedReason
      ? markup`<p>${notOfferedReason}</p><button class="dark" data-jump="others">다른 차 보기</button>`
      : markup`
  <button class="dark" ${messageAttribute(createCalculatorMessage(car, 'installment', '견적 계산'))}>견적 계산</button>
  <button class="primary" ${messageAttribute(createConsultingMessage(car))}>구매 상담 신청</button>`
  }
</footer>`;
}
