import { choices, field, type Choice } from './choices';
import { describeWish, payTypesOf, PERCENTS, quoteOf, termsFor, upFrontNameOf } from './wish';
import type { Car } from '../../cars/catalogue';
import { colorsOf, extrasOf } from '../../cars/equipment';
import type { Wish } from '../../consultations/consultations';
import { PAY_TYPE, PAY_TYPES } from '../../consultations/payTypes';
import type { ServiceRequest } from '../../http';
import { carPictureUrl } from '../../pictures/urls';
import { icon, posts } from '../car/parts';
import { modelName, priceText, won } from '../car/words';
import { markup } from '../markup';

const AGES: Choice[] = [
  [21, '만 21-25세'],
  [26, '만 26세 이상'],
];

const labelled = (values: number[], unit: string) =>
  values.map((value): Choice => [value, `${value}${unit}`]);

const carCard = (request: ServiceRequest, car: Car, action?: ReturnType<typeof markup>) => markup`
<div class="car">
  <img src="${carPictureUrl(request, car.modelYear.id)}" alt="">
  <span class="text"><small>${modelName(car)} ${car.modelYear.year}년식</small> <b>${car.grade.name}</b> <em>${priceText(car)}</em></span>
  ${action}
</div>`;

function financing(car: Car, { payType, months, deposit, driverAge }: Wish) {
  const payTypes = payTypesOf(car).map((type): Choice => [type, PAY_TYPES[type]!.name]);
  return [
    field('구매 방식', choices('pay_type', payTypes, payType)),
    months > 0 && [
      field('계약 기간', choices('duration', labelled(termsFor(car, payType), '개월'), months)),
      field(upFrontNameOf(payType), choices('prepaid_or_deposit', labelled(PERCENTS, '%'), deposit)),
    ],
    payType === PAY_TYPE.rent && field('운전자 연령', choices('age_type', AGES, driverAge)),
  ];
}

function colors(car: Car, { colorIds }: Wish, kind: 'exterior' | 'interior', title: string) {
  const chips = colorsOf(car, kind).map(
    ({ id, name, hex }) =>
      markup`<label><input type="checkbox" name="colors" value="${id}" ${colorIds.includes(id) && 'checked'}><span><i style="background: ${hex}"></i>${name}</span></label>`,
  );
  return (
    chips.length > 0 && field(title, markup`<div class="choices chips">${chips}</div>`, '여러 개 선택 가능')
  );
}

function extras(car: Car, { extraIds }: Wish) {
  const all = extrasOf(car);
  const takenGroups = all
    .filter(({ id }) => extraIds.includes(id))
    .map(({ exclusiveIndex }) => exclusiveIndex);
  const rows = all.map(({ id, name, price, exclusiveIndex }) => {
    const isExcluded = exclusiveIndex !== 0 && takenGroups.includes(exclusiveIndex);
    const state = extraIds.includes(id) ? 'checked' : isExcluded && 'disabled';
    return markup`<label class="check"><input type="checkbox" name="options" value="${id}" ${state}><span class="text">${name}</span> ${won(price)}</label>`;
  });
  return rows.length > 0 && field('옵션', rows, '선택');
}

const cashbackLink = markup`
<button type="button" class="row cashback" ${posts({ target: 'auto-cashback' })}>
  ${icon('coins')} <span class="text"><b>오토캐시백 대상 차량이에요</b> <small>카드로 결제하면 일부를 돌려받아요</small></span> ${icon('chevron-right')}
</button>`;

/** The parts of the form that follow the car and its conditions, by the id of their place. */
export function conditionParts(request: ServiceRequest, car: Car, wish: Wish) {
  const { label, amount } = quoteOf(car, wish);
  const isOwned = wish.payType === PAY_TYPE.cash || wish.payType === PAY_TYPE.instalment;
  const change = markup`<button type="button" class="small" aria-label="차량 변경" data-list="">변경</button>`;
  return {
    conditions: markup`
<input type="hidden" name="id_cargrade" value="${car.grade.id}">
${carCard(request, car, change)}
${financing(car, wish)}
${!car.brand.imported && isOwned && cashbackLink}
${colors(car, wish, 'exterior', '외장 색상')}
${colors(car, wish, 'interior', '내장 색상')}
${extras(car, wish)}`,
    quote: markup`<small>${label}</small> <b>${amount}</b>`,
    summary: markup`${carCard(request, car)}<p>${describeWish(wish)}</p>`,
  };
}
