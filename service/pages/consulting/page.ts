/*
 * Renders the two views of a consultation request: the page with the form, and the fragment that
 * takes the form's place afterwards. For the form, a car and a wish are read from the address, and
 * the conditions, summary and quote are rendered from them. Whether a usable car was found decides
 * what the browser shows first, the form or the car sheet. The fragment has no document around it
 * and works from a car and a wish that its caller supplies.
 */
import { randomUUID } from 'node:crypto';

import { renderApplicantFields } from './applicant';
import { renderCarSheet, acceptsConsultations } from './carSheet';
import { renderConditionParts } from './conditions';
import { describeWish, readConsultationWish } from './wish';
import { getHostOrigin } from '../../addresses';
import { findCar, type Car } from '../../cars/catalogue';
import { findDealers, type ConsultationWish } from '../../consultations/consultations';
import type { ServiceRequest } from '../../http';
import { findSignedInMember } from '../../members';
import { artPictureUrl } from '../../pictures/urls';
import { getFullCarName, getModelName, getSaleState } from '../car/carTexts';
import { factList, icon, messageAttribute } from '../car/parts';
import { renderDocument } from '../document';
import { markup } from '../markup';

const FILES = {
  styles: ['reset.css', 'car/frame.css', 'car/parts.css', 'consulting/form.css', 'consulting/sheet.css'],
  script: 'consulting/consulting.js',
};

/** The page of the consultation form. If the address names no car that is for sale, the user chooses one in a sheet first. */
export function renderConsultingPage(request: ServiceRequest, phoneMode: number) {
  const { query, environment } = request;
  const requestedCar = findCar(query.get('id_cargrade'));
  // A car that takes no consultations is dropped, but `requestedCar` still holds it for the
  // notice. From here `car` alone decides: without it the form is hidden and the sheet filled,
  // with it the reverse.
  const car = requestedCar && acceptsConsultations(requestedCar) ? requestedCar : undefined;
  const notice =
    requestedCar && !car
      ? `${getModelName(requestedCar)}: ${getSaleState(requestedCar).notOfferedReason}. 다른 차를 골라 주세요.`
      : undefined;
  // Without a car this is undefined, and the `parts?.` values below render as empty text. With
  // one, unsuitable choices in the address are replaced: for a financed purchase
  // `prepaid_or_deposit=35` isn't an offered percentage and becomes 30.
  const parts = car && renderConditionParts(request, car, readConsultationWish(car, query));
  const phoneApi = `${getHostOrigin(request, environment === 'dev' ? 'dev-api' : 'api')}/v7/app/auth/phone`;
  return renderDocument(
    { ...FILES, title: '구매 상담' },
    markup`
<form novalidate data-phone-api="${phoneApi}" data-phone-mode="${phoneMode}" ${!car && 'hidden'}>
  <header>
    <button type="button" id="back" class="round" aria-label="뒤로 가기">${icon('chevron-left')}</button>
    <strong>구매 상담</strong>
    <small id="progress"></small>
  </header>
  <main data-step="1">
    <h1 tabindex="-1">어떤 조건으로 사고 싶으세요?</h1>
    <div id="conditions">${parts?.conditions}</div>
  </main>
  <main data-step="2" hidden>
    <input type="hidden" name="visit" value="${randomUUID()}">
    <h1 tabindex="-1">어디로 연락드릴까요?</h1>
    <div id="summary">${parts?.summary}</div>
    ${renderApplicantFields(findSignedInMember(request, query.get('token')))}
  </main>
  <footer>
    <p id="quote" aria-live="polite">${parts?.quote}</p>
    <button id="next" class="primary"></button>
  </footer>
</form>
<div id="done" hidden></div>
<dialog id="sheet" aria-label="차량 선택">${!car && renderCarSheet(request, notice)}</dialog>
<div id="problem" role="alert" popover="manual"></div>`,
  );
}

/** The view that replaces the form after a successful request. With `guestToken` a guest sees the offers without a login. */
export function renderConfirmation(
  request: ServiceRequest,
  car: Car,
  wish: ConsultationWish,
  guestToken?: string,
) {
  // Zero needs its own text below, because the page would otherwise announce a match with nobody.
  const dealers = findDealers(car, wish.location).length;
  const eventData = {
    message: getFullCarName(car),
    url: `${getHostOrigin(request, 'm')}/car/${car.grade.id}`,
  };
  // For cash `describeWish` returns just the name of the pay type, because `months` is 0 then. An
  // instalment over 60 months with 30 percent up front lists both numbers too.
  return markup`
<header>
  <strong></strong>
  <button class="round" aria-label="닫기" ${messageAttribute({ target: 'back' })}>${icon('x')}</button>
</header>
<main>
  <img src="${artPictureUrl(request, 'checklist')}" alt="">
  <h1 tabindex="-1">상담 신청이 완료됐어요</h1>
  ${
    dealers > 0
      ? markup`<p>딜러 <em>${dealers}명</em>과 매칭되었어요.<br>견적함에서 조건을 비교해 보세요.</p>`
      : markup`<p>가격이 공개되면 딜러와 매칭해 드려요.</p>`
  }
  ${factList([
    ['차량', `${getModelName(car)} ${car.grade.name}`],
    ['구매 방식', describeWish(wish)],
    ['지역', wish.location],
  ])}
</main>
<footer>
  <button class="dark" ${messageAttribute({ target: 'share', eventData })}>차량 공유</button>
  <button class="primary" ${messageAttribute({ target: 'estimateList', guestToken })}>견적함 보기</button>
</footer>`;
}
