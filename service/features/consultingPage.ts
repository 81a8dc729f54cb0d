import { forgetCode, isVerified, PHONE_MODE } from './phoneCodes';
import { findCar } from '../cars/catalogue';
import { addConsultation } from '../consultations/consultations';
import { PAY_TYPES } from '../consultations/payTypes';
import regionData from '../data/regions.json';
import { addOrUpdateGuest, getGuestToken } from '../guests';
import { bare, html, ok, on, refuse, type Answer, type Feature, type ServiceRequest } from '../http';
import { findSignedInMember } from '../members';
import { createServiceState } from '../memory';
import { BUY_DATES } from '../pages/consulting/applicant';
import { renderCarSheet, acceptsConsultations } from '../pages/consulting/carSheet';
import { renderConditionParts } from '../pages/consulting/conditions';
import { renderConsultingPage, renderConfirmation } from '../pages/consulting/page';
import { readWish } from '../pages/consulting/wish';
import { toDigits } from '../sms';

const NO_SUCH_CAR = refuse(404, '상담할 수 없는 차량이에요. 다른 차를 골라 주세요.');

const showConsultingPage = (request: ServiceRequest) =>
  html(renderConsultingPage(request, PHONE_MODE.consultation).text);

function showConditions(request: ServiceRequest): Answer {
  const car = findCar(request.query.get('id_cargrade'));
  if (!car || !acceptsConsultations(car)) return NO_SUCH_CAR;
  const parts = Object.entries(renderConditionParts(request, car, readWish(car, request.query)));
  return ok<object>(Object.fromEntries(parts.map(([id, part]) => [id, part.text])));
}

/** The first field of the form that is not in order, with what to tell of it. */
function findInvalidField(request: ServiceRequest, fields: URLSearchParams, isGuest: boolean) {
  const checks: [field: string, isInOrder: (value: string) => boolean, message: string][] = [
    ['buy_date', (value) => BUY_DATES.some(([one]) => one === value), '구매 시기를 골라 주세요.'],
    ['location', (value) => regionData.cities.some(({ name }) => name === value), '지역을 골라 주세요.'],
    ['name', (value) => value.trim() !== '', '이름을 입력해 주세요.'],
    [
      'phone',
      (value) => !isGuest || isVerified(request, value, PHONE_MODE.consultation),
      '휴대전화 번호를 인증해 주세요.',
    ],
    ['password', (value) => !isGuest || /^\d{4}$/.test(value), '비밀번호는 숫자 4자리로 정해 주세요.'],
    ['consent', (value) => value === 'Y', '개인정보 수집과 제공에 동의해 주세요.'],
  ];
  const [field, , message] = checks.find(([name, isInOrder]) => !isInOrder(fields.get(name) ?? '')) ?? [];
  return field && { field, message };
}

/** The answers by what was sent, in which each visit to the page has an id. One whose answer was lost sends it again. */
const earlierAnswersOf = createServiceState(() => new Map<string, Answer>());

function submitConsultation(request: ServiceRequest): Answer {
  const { fields: sent = '' } = (request.body ?? {}) as { fields?: string };
  const earlier = earlierAnswersOf(request).get(sent);
  if (earlier) return earlier;
  const fields = new URLSearchParams(sent);
  const car = findCar(fields.get('id_cargrade'));
  if (!car || !acceptsConsultations(car)) return NO_SUCH_CAR;
  const member = findSignedInMember(request);
  if (request.headers.authorization && !member)
    return refuse(401, '로그인이 만료되었어요. 다시 로그인해 주세요.');
  const problem = findInvalidField(request, fields, !member);
  if (problem) return bare<typeof problem>(problem, 400);

  const phone = toDigits(fields.get('phone'));
  const guest = member
    ? undefined
    : addOrUpdateGuest(request, phone, fields.get('name')!.trim(), fields.get('password')!);
  if (guest) forgetCode(request, phone);
  const wish = readWish(car, fields);
  addConsultation(request, { memberId: member?.id, guestId: guest?.id }, wish);
  const answer = ok<{ view: string; report: object }>({
    view: renderConfirmation(request, car, wish, guest && getGuestToken(guest)).text,
    report: {
      brand: car.brand.name,
      model: car.model.name,
      gradeId: car.grade.id,
      payType: PAY_TYPES[wish.payType]!.name,
    },
  });
  earlierAnswersOf(request).set(sent, answer);
  return answer;
}

export const consultingPage: Feature = [
  on('web', 'GET', 'consulting', showConsultingPage),
  on('web', 'GET', 'modules/consulting-car-popup', showConsultingPage),
  on('web', 'GET', 'consulting/cars', (request) => ok<string>(renderCarSheet(request).text)),
  on('web', 'GET', 'consulting/conditions', showConditions),
  on('web', 'POST', 'consulting/requests', submitConsultation),
];
