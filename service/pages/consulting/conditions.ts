/*
 * Renders the first step of the consultation form for one car and one wish, together with the
 * quote and the summary. Each change of a condition makes the script request these parts again
 * with all chosen values, so the HTML has to reproduce the whole state of the inputs. The helpers
 * return false or an empty part for conditions that don't apply to the car or to the way of
 * paying.
 */
import { renderChoices, renderFieldset, type Choice } from './choices';
import {
  describeWish,
  getPayTypes,
  UP_FRONT_PERCENTS,
  calculateQuote,
  getTermsOfPayType,
  getUpFrontName,
} from './wish';
import type { Car } from '../../cars/catalogue';
import { getCarColors, getAvailableExtras } from '../../cars/equipment';
import type { ConsultationWish } from '../../consultations/consultations';
import { PAY_TYPE, PAY_TYPES } from '../../consultations/payTypes';
import type { ServiceRequest } from '../../http';
import { carPictureUrl } from '../../pictures/urls';
import { getModelName, formatCurrentPrice, formatWon } from '../car/carTexts';
import { icon, messageAttribute } from '../car/parts';
import { markup } from '../markup';

const AGES: Choice[] = [
  [21, '만 21-25세'],
  [26, '만 26세 이상'],
];

/**
 * Keeps the values as numbers and adds the unit only to the label: 36 becomes [36, '36개월'].
 */
const toChoices = (values: number[], unit: string) =>
  values.map((value): Choice => [value, `${value}${unit}`]);

/**
 * The card appears twice: in the conditions with a button for changing the car, and in the summary
 * without one.
 */
const renderCarCard = (request: ServiceRequest, car: Car, action?: ReturnType<typeof markup>) => markup`
<div class="car">
  <img src="${carPictureUrl(request, car.modelYear.id)}" alt="">
  <span class="text"><small>${getModelName(car)} ${car.modelYear.year}년식</small> <b>${car.grade.name}</b> <em>${formatCurrentPrice(car)}</em></span>
  ${action}
</div>`;

function renderFinancing(car: Car, { payType, months, deposit, driverAge }: ConsultationWish) {
  const payTypes = getPayTypes(car).map((type): Choice => [type, PAY_TYPES[type]!.name]);
  // A wish with 0 months has no contract, so the term and the up-front payment are left out. The
  // terms depend on the chosen way of paying, and the driver's age matters only for a rental.
  return [
    renderFieldset('구매 방식', renderChoices('pay_type', payTypes, payType)),
    months > 0 && [
      renderFieldset(
        '계약 기간',
        renderChoices('duration', toChoices(getTermsOfPayType(car, payType), '개월'), months),
      ),
      renderFieldset(
        getUpFrontName(payType),
        renderChoices('prepaid_or_deposit', toChoices(UP_FRONT_PERCENTS, '%'), deposit),
      ),
    ],
    payType === PAY_TYPE.rent && renderFieldset('운전자 연령', renderChoices('age_type', AGES, driverAge)),
  ];
}

/**
 * Exterior and interior colors share the input name `colors`, so `colorIds` holds the chosen ids
 * of both kinds.
 */
function renderColors(
  car: Car,
  { colorIds }: ConsultationWish,
  kind: 'exterior' | 'interior',
  title: string,
) {
  const chips = getCarColors(car, kind).map(
    ({ id, name, hex }) =>
      markup`<label><input type="checkbox" name="colors" value="${id}" ${colorIds.includes(id) && 'checked'}><span><i style="background: ${hex}"></i>${name}</span></label>`,
  );
  return (
    chips.length > 0 &&
    renderFieldset(title, markup`<div class="choices chips">${chips}</div>`, '여러 개 선택 가능')
  );
}

/** The extras of the car. Some extras exclude each other: if one of them is chosen, the others are disabled. */
function renderExtras(car: Car, { extraIds }: ConsultationWish) {
  const all = getAvailableExtras(car);
  // This list can contain 0, the index of extras that exclude nothing. Hence the check for 0
  // below: otherwise one such extra would disable all others of its kind.
  const chosenGroups = all
    .filter(({ id }) => extraIds.includes(id))
    .map(({ exclusiveIndex }) => exclusiveIndex);
  const rows = all.map(({ id, name, price, exclusiveIndex }) => {
    const isExcluded = exclusiveIndex !== 0 && chosenGroups.includes(exclusiveIndex);
    // A chosen extra is tested first, since its own group is among the chosen ones and would
    // disable it. If an extra with index 2 is chosen, it stays checked, and the others with index
    // 2 are disabled until it is unchecked.
    const state = extraIds.includes(id) ? 'checked' : isExcluded && 'disabled';
    return markup`<label class="check"><input type="checkbox" name="options" value="${id}" ${state}><span class="text">${name}</span> ${formatWon(price)}</label>`;
  });
  return rows.length > 0 && renderFieldset('옵션', rows, '선택');
}

const cashbackLink = markup`
<button type="button" class="row cashback" ${messageAttribute({ target: 'auto-cashback' })}>
  ${icon('coins')} <span class="text"><b>오토캐시백 대상 차량이에요</b> <small>카드로 결제하면 일부를 돌려받아요</small></span> ${icon('chevron-right')}
</button>`;

/** The parts of the form that change with the car and the conditions. The keys are the ids of their HTML elements. */
export function renderConditionParts(request: ServiceRequest, car: Car, wish: ConsultationWish) {
  const { label, amount } = calculateQuote(car, wish);
  const isOwned = wish.payType === PAY_TYPE.cash || wish.payType === PAY_TYPE.instalment;
  const change = markup`<button type="button" class="small" aria-label="차량 변경" data-list="">변경</button>`;
  // The script writes each part into the element whose id is the key, so a new key also needs such
  // an element in the page. The hidden input keeps the car among the values that the script sends
  // with the next change.
  return {
    conditions: markup`
<input type="hidden" name="id_cargrade" value="${car.grade.id}">
${renderCarCard(request, car, change)}
${renderFinancing(car, wish)}
${!car.brand.imported && isOwned && cashbackLink}
${renderColors(car, wish, 'exterior', '외장 색상')}
${renderColors(car, wish, 'interior', '내장 색상')}
${renderExtras(car, wish)}`,
    quote: markup`<small>${label}</small> <b>${amount}</b>`,
    summary: markup`${renderCarCard(request, car)}<p>${describeWish(wish)}</p>`,
  };
}
