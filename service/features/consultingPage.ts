import { forgetCode, isVerified, PHONE_MODE } from './phoneCodes';
import { findCar } from '../cars/catalogue';
import { addConsultation } from '../consultations/consultations';
import { PAY_TYPES } from '../consultations/payTypes';
import regionData from '../data/regions.json';
import { addOrUpdateGuest, getGuestToken } from '../guests';
import {
  answerWithBody,
  answerWithHtml,
  answerWithData,
  createRoute,
  refuse,
  type Answer,
  type Feature,
  type ServiceRequest,
} from '../http';
import { findSignedInMember } from '../members';
import { createServiceState } from '../memory';
import { BUY_DATES } from '../pages/consulting/applicant';
import { renderCarSheet, acceptsConsultations } from '../pages/consulting/carSheet';
import { renderConditionParts } from '../pages/consulting/conditions';
import { renderConsultingPage, renderConfirmation } from '../pages/consulting/page';
import { readConsultationWish } from '../pages/consulting/wish';
import { toDigits } from '../sms';

const NO_SUCH_CAR = refuse(404, '상담할 수 없는 차량이에요. 다른 차를 골라 주세요.');

const showConsultingPage = (request: ServiceRequest) =>
  answerWithHtml(renderConsultingPage(request, PHONE_MODE.consultation).text);

/**
 * Renders the parts of the form that depend on the car and on how it is paid. The page requests them after each change.
 */
function showConditions(request: ServiceRequest): Answer {
  const car = findCar(request.query.get('id_cargrade'));
  if (!car || !acceptsConsultations(car)) return NO_SUCH_CAR;
  const parts = Object.entries(renderConditionParts(request, car, readConsultationWish(car, request.query)));
  return answerWithData<object>(Object.fromEntries(parts.map(([id, part]) => [id, part.text])));
}

/** The first invalid field of the form, with the message for the applicant; undefined if all fields are valid. */
function findInvalidField(request: ServiceRequest, fields: URLSearchParams, isGuest: boolean) {
  const checks: [field: string, isValid: (value: string) => boolean, message: string][] = [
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
  const failedCheck = checks.find(([field, isValid]) => !isValid(fields.get(field) ?? ''));
  if (!failedCheck) return undefined;
  const [field, , message] = failedCheck;
  return { field, message };
}

/**
 * The answers to earlier submissions, by the submitted form. When an answer is lost, the applicant submits the same form
 * again: it gets the same answer, and no second consultation is stored. Each visit to the page has an id in its form, so
 * a later visit never sends the same form.
 */
const earlierAnswersOf = createServiceState(() => new Map<string, Answer>());

/** Checks the form and stores the consultation. An applicant who is not signed in becomes a guest with a password. */
function submitConsultation(request: ServiceRequest): Answer {
  const { fields: submittedForm = '' } = (request.body ?? {}) as { fields?: string };
  const earlierAnswer = earlierAnswersOf(request).get(submittedForm);
  if (earlierAnswer) return earlierAnswer;

  const fields = new URLSearchParams(submittedForm);
  const car = findCar(fields.get('id_cargrade'));
  if (!car || !acceptsConsultations(car)) return NO_SUCH_CAR;
  const member = findSignedInMember(request);
  if (request.headers.authorization && !member)
    return refuse(401, '로그인이 만료되었어요. 다시 로그인해 주세요.');
  const invalidField = findInvalidField(request, fields, !member);
  if (invalidField) return answerWithBody<typeof invalidField>(invalidField, 400);

  const phone = toDigits(fields.get('phone'));
  const guest = member
    ? undefined
    : addOrUpdateGuest(request, phone, fields.get('name')!.trim(), fields.get('password')!);
  if (guest) forgetCode(request, phone);
  const wish = readConsultationWish(car, fields);
  addConsultation(request, { memberId: member?.id, guestId: guest?.id }, wish);
  const answer = answerWithData<{ view: string; report: object }>({
    view: renderConfirmation(request, car, wish, guest && getGuestToken(guest)).text,
    report: {
      brand: car.brand.name,
      model: car.model.name,
      gradeId: car.grade.id,
      payType: PAY_TYPES[wish.payType]!.name,
    },
  });
  earlierAnswersOf(request).set(submittedForm, answer);
  return answer;
}

export const consultingPage: Feature = [
  createRoute('web', 'GET', 'consulting', showConsultingPage),
  createRoute('web', 'GET', 'modules/consulting-car-popup', showConsultingPage),
  createRoute('web', 'GET', 'consulting/cars', (request) =>
    answerWithData<string>(renderCarSheet(request).text),
  ),
  createRoute('web', 'GET', 'consulting/conditions', showConditions),
  createRoute('web', 'POST', 'consulting/requests', submitConsultation),
];
