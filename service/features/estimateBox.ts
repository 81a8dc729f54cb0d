/*
 * Lists a user's consultations for the estimate box and stores new ones that a member requests
 * with one tap. The routes for members and guests differ only in how they decide which
 * consultations belong to the user; both then filter, page and group them in the same way. Each
 * listed consultation is joined with its car, and its dealers and monthly payment are worked out
 * anew for every answer. Opening a member's list also resets the count of estimate news.
 */
import type { requestEstimateList } from '@/estimate/box/estimateBoxApi';
import type {
  ConsultingSubmitRequest,
  EstimateCarEntry,
  EstimateRequest,
  EstimateRequestGroup,
} from '@/estimate/box/types';

import { findCar, type Car } from '../cars/catalogue';
import { getChosenExtras, getCarColors, sumExtraPrices } from '../cars/equipment';
import { getResidualShare } from '../cars/money';
import {
  addConsultation,
  consultationsOf,
  findDealers,
  SELL_TYPE,
  type Consultation,
} from '../consultations/consultations';
import { getLowestMonthlyPay, PAY_TYPE, PAY_TYPES } from '../consultations/payTypes';
import { findSignedInGuest } from '../guests';
import {
  DONE,
  answerWithData,
  createRoute,
  refuse,
  type Answer,
  type Feature,
  type ServiceRequest,
} from '../http';
import { formatKoreanTime } from '../koreanTime';
import { findSignedInMember, createMemberRoute, type Member } from '../members';
import { carPictureUrl } from '../pictures/urls';

const PAGE_SIZE = 5;
const DAY = 24 * 60 * 60 * 1000;

const formatCreationTime = ({ madeAt }: Consultation) => formatKoreanTime(Date.parse(madeAt));

/**
 * Counts full periods of 24 hours, not calendar days: 47 hours after the request the result is
 * still 1.
 */
const countDaysSince = ({ madeAt }: Consultation) => Math.floor((Date.now() - Date.parse(madeAt)) / DAY);

/** The request to the dealers, with the dealers that were found for it. */
function toEstimateRequest(car: Car, consultation: Consultation, extrasPrice: number): EstimateRequest {
  const { id, payType, months, deposit, sellType, driverAge, buyDate, location, isWaiting } = consultation;
  const { price, discountCash } = car.grade;
  // A waiting consultation gets no dealers, and its days since assignment stay at 0 below.
  const dealers = isWaiting ? [] : findDealers(car, location);
  // Shares are converted in both directions: a deposit of 30 percent enters the calculation as
  // 0.3, and a residual share of 0.45 leaves as 45. Without a sell type, which is then 0, the
  // residual value is 0 too.
  return {
    id_request: id,
    creatd: formatCreationTime(consultation),
    id_cargrade: car.grade.id,
    price,
    discount: discountCash,
    buy_type: payType,
    buy_type_name: PAY_TYPES[payType]!.name,
    sell_type: sellType,
    term: months,
    deposit,
    age: driverAge,
    restvalue: (sellType && Math.round(getResidualShare(car, months) * 100)) || 0,
    monthly_pay: getLowestMonthlyPay(car, payType, {
      months,
      advanceShare: deposit / 100,
      extrasPrice,
      driverAge,
    }),
    elapsed_assigned: isWaiting ? 0 : countDaysSince(consultation),
    possible_re_request: false,
    buy_date: buyDate,
    location,
    dealer_list: dealers.map((dealer) => ({
      id_admin_dealer: dealer.id,
      dealer_name: dealer.name,
      dealer_company: dealer.company,
      dealer_discount: dealer.price,
    })),
  };
}

/** A consultation as the app's estimate box lists it: the car with its extras, and the request to the dealers. */
function toCarEntry(request: ServiceRequest, consultation: Consultation): EstimateCarEntry {
  // The assertion holds as long as the catalogue keeps the grade: both handlers that add
  // consultations look up the car first and refuse an unknown one.
  const car = findCar(consultation.gradeId)!;
  const extras = getChosenExtras(car, consultation.extraIds);
  // The names come in the order of the car's colors, not in that of the chosen ids, and an id that
  // the car does not have is dropped.
  const colors = (kind: 'exterior' | 'interior') =>
    getCarColors(car, kind).flatMap(({ id, name }) => (consultation.colorIds.includes(id) ? name : []));
  // Without extras, the empty name and the price of 0 both become null. The inner list has exactly
  // one request, as each consultation is an entry of its own.
  return {
    brand: car.brand.name,
    model: car.model.name,
    grade: car.grade.name,
    year: car.modelYear.year,
    image: carPictureUrl(request, car.modelYear.id),
    elapsed_days: countDaysSince(consultation),
    exterior_colors: colors('exterior'),
    interior_colors: colors('interior'),
    option_name: extras.map(({ name }) => name).join(', ') || null,
    option_price: sumExtraPrices(extras) || null,
    created: formatCreationTime(consultation),
    list: [toEstimateRequest(car, consultation, sumExtraPrices(extras))],
  };
}

/** Lists one page of the user's consultations by day. A page has five cars, so a day can continue on the next page. */
function showConsultations(
  request: ServiceRequest,
  belongsToUser: (consultation: Consultation) => boolean,
): Answer {
  // A missing or non-numeric page becomes 0, the first page.
  const page = Number(request.params.page) || 0;
  const consultations = consultationsOf(request).filter(belongsToUser);
  // Page 1 covers the positions 5 to 9, counted among the user's own consultations because the
  // filter runs first.
  const end = (page + 1) * PAGE_SIZE;
  const groups: EstimateRequestGroup[] = [];
  for (const consultation of consultations.slice(end - PAGE_SIZE, end)) {
    const date = formatCreationTime(consultation).slice(0, 10);
    // Only the last group is compared, so consultations of one day have to be adjacent in the
    // store; otherwise the day would appear twice.
    if (groups.at(-1)?.date !== date) groups.push({ date, list: [] });
    groups.at(-1)!.list.push(toCarEntry(request, consultation));
  }
  // The index of the next page, or -1 at the end. With 12 consultations, pages 0, 1 and 2 answer
  // 1, 2 and -1; with exactly 10, page 1 already answers -1.
  return answerWithData<typeof requestEstimateList>(groups, {
    page_index: end < consultations.length ? page + 1 : -1,
  });
}

/** Lists the member's consultations, including those that the member requested as a guest before signing up. */
function showConsultationsOfMember(member: Member, request: ServiceRequest): Answer {
  const { id, formerGuestId } = member;
  member.estimateNews = 0;
  // A guest id decides alone, whatever the member id is. A member who was never a guest has no
  // former id, so no guest's consultation can match.
  return showConsultations(request, ({ memberId, guestId }) =>
    guestId ? guestId === formerGuestId : memberId === id,
  );
}

function showConsultationsOfGuest(request: ServiceRequest): Answer {
  const guest = findSignedInGuest(request);
  // The guest is looked up first; the member below is only a fallback.
  if (guest) return showConsultations(request, ({ guestId }) => guestId === guest.id);
  // While a member is signed in, the app sends the member's token also with the requests for guests.
  const member = findSignedInMember(request);
  return member
    ? showConsultationsOfMember(member, request)
    : refuse(401, '비회원 로그인이 필요합니다.', 401);
}

/**
 * Stores a consultation about a car that the app has recommended in the estimate box. The member requests it with one
 * tap, without filling in the form.
 */
function submitOneClickRequest(member: Member, request: ServiceRequest): Answer {
  const { buy_type_list, car_info, user_info } = (request.body ?? {}) as Partial<ConsultingSubmitRequest>;
  const car = findCar(car_info?.id_cargrade);
  // Only the first payment type of the list is used; further ones are ignored.
  const [entry] = buy_type_list ?? [];
  // Looking up the payment type also refuses unknown numbers, which would otherwise fail later,
  // when the list reads the name of the type.
  if (!car || !entry || !PAY_TYPES[entry.buy_type] || !user_info)
    return refuse(400, '필수 항목이 빠졌습니다.');
  // Missing details become 0 months and no deposit. The sell type depends on the numeric order of
  // the payment types: lease and every higher number get the advance type, lower ones get 0.
  addConsultation(
    request,
    { memberId: member.id },
    {
      gradeId: car.grade.id,
      payType: entry.buy_type,
      months: entry.detail?.term ?? 0,
      deposit: entry.detail?.deposit ?? 0,
      sellType: entry.buy_type >= PAY_TYPE.lease ? SELL_TYPE.advance : 0,
      driverAge: 26,
      extraIds: [],
      colorIds: [],
      buyDate: user_info.buy_date,
      location: user_info.location,
    },
  );
  return DONE;
}

export const estimateBox: Feature = [
  createMemberRoute('main', 'GET', 'v7.1/user/car/request/:page', showConsultationsOfMember),
  createRoute('main', 'GET', 'v7.1/user/car/request/guest/:page', showConsultationsOfGuest),
  createMemberRoute(
    'consultation',
    'POST',
    'api/ll/v7-compatible-buy-multiple-request',
    submitOneClickRequest,
  ),
];
