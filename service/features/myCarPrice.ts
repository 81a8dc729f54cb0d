import type {
  fetchIsSubscribeCarValueChange,
  fetchMyCarPrice,
  fetchMyCarPriceInCache,
} from '@/my-car-price/myCarPriceApi';
import type { MyCarPriceLastRequest, PriceAlertSetting } from '@/my-car-price/types';

import { cars, findCar, findCarByName, type Car } from '../cars/catalogue';
import { calculateUsedPrices, getUsualDistance } from '../cars/usedCars';
import colorData from '../data/colors.json';
import {
  refuseInNewApi,
  answerWithResult,
  type Answer,
  type Feature,
  type ServiceRequest,
  toYesNo,
} from '../http';
import { dateDaysAgo } from '../koreanTime';
import { createMemberRoute, type Member } from '../members';
import { createServiceState } from '../memory';
import { carPictureUrl } from '../pictures/urls';

/** A registered car. `months` is its age, and `company` its owner if that is a company. */
type Registration = { gradeId: number; months: number; company?: string };

/** The licence plate of the member's own car, or of the car in `CAR_REGISTER` if the member has none. */
const OWN_PLATE = '12가3456';

/** The registered cars by licence plate. Private cars have no owner here, so that every member can look up all of them. */
const CAR_REGISTER = new Map<string, Registration>([
  [OWN_PLATE, { gradeId: 1041, months: 24 }],
  ['123가4567', { gradeId: 1361, months: 12 }],
  ['34나5678', { gradeId: 1105, months: 18 }],
  ['56다7890', { gradeId: 1246, months: 48 }],
  ['123하4567', { gradeId: 1255, months: 20, company: '카브린' }],
]);

/** Licence plates for trying out what the app does when a lookup fails. */
const REFUSED_PLATES = new Map([
  ['40가4000', refuseInNewApi(403, 0, '본인 소유의 차량이 아닙니다.')],
  ['40가4002', refuseInNewApi(404, 404002, '산정된 시세가 없습니다.')],
  [
    '40가4004',
    refuseInNewApi(404, 404004, '차량 정보 시스템을 점검하고 있습니다.\n오전 6시 이후에 다시 조회해주세요.'),
  ],
  ['50가5000', refuseInNewApi(500, 500000, '시세 제공사가 응답하지 않습니다.')],
]);

const FUEL_CODES: Record<string, string | undefined> = {
  휘발유: 'G',
  경유: 'D',
  LPG: 'L',
  하이브리드: 'H',
  '플러그인 하이브리드': 'P',
  전기: 'E',
  수소: 'F',
};

/** The last successful lookup of each member, by member id. */
const lastLookupsOf = createServiceState(
  () =>
    new Map<number, MyCarPriceLastRequest>([
      [1, { licensePlate: OWN_PLATE, driveDistance: 42_000, userName: '', isPrivately: true }],
    ]),
);
/** The ids of the members who want a push when the price of their car changes. */
const subscribersOf = createServiceState(() => new Set<number>());

/**
 * All grades that a registered car can be: the register has only the model and the engine, but not the grade. `car` has
 * the most likely grade and comes first.
 */
const getPossibleGrades = (car: Car) => [
  car,
  ...cars.filter(
    (other) => other !== car && other.modelYear === car.modelYear && other.powertrain === car.powertrain,
  ),
];

const removeLegalForm = (company: string) => company.replace(/\(주\)|주식회사|\s/g, '');

/** Finds a registered car by its plate and owner, and answers with the used-car prices of all grades that it can be. */
function lookUpMarketPrice(member: Member, request: ServiceRequest): Answer {
  const { query } = request;
  const licensePlate = query.get('licensePlate') ?? '';
  const isPrivately = query.get('isPrivately') === 'true';
  const company = isPrivately ? '' : (query.get('userName') ?? '');
  const refusal = REFUSED_PLATES.get(licensePlate);
  if (refusal) return refusal;

  const registration = CAR_REGISTER.get(licensePlate);
  const owningCompany = isPrivately ? undefined : removeLegalForm(company);
  if (!registration || registration.company !== owningCompany) {
    return refuseInNewApi(404, isPrivately ? 404001 : 404003, '차량을 찾을 수 없습니다.');
  }
  const { gradeId, months } = registration;
  const driveDistance = Number(query.get('driveDistance') ?? getUsualDistance(months));
  if (!Number.isSafeInteger(driveDistance) || driveDistance < 0) {
    return refuseInNewApi(400, 400001, '주행거리가 올바르지 않습니다.');
  }
  lastLookupsOf(request).set(member.id, { licensePlate, driveDistance, userName: company, isPrivately });

  const ownCar = licensePlate === OWN_PLATE ? member.ownedCars[0] : undefined;
  const car = (ownCar && findCarByName(ownCar)) ?? findCar(gradeId)!;
  const firstRegisterFull = dateDaysAgo(Math.ceil((months * 365.25) / 12));
  const today = dateDaysAgo(0);
  return answerWithResult<typeof fetchMyCarPrice>(
    getPossibleGrades(car).map((possibleCar) => ({
      id: possibleCar.grade.id,
      licensePlate,
      userName: company || (member.name ?? member.nickname),
      viewYear: Number(today.slice(0, 4)),
      viewMonth: Number(today.slice(5, 7)),
      brand: car.brand.name,
      modelRepr: car.model.name,
      model: car.model.name,
      grade: possibleCar.grade.name,
      ...calculateUsedPrices(possibleCar, months, driveDistance),
      firstRegisterYear: Number(firstRegisterFull.slice(0, 4)),
      firstRegisterMonth: Number(firstRegisterFull.slice(5, 7)),
      firstRegisterFull,
      displacement: car.powertrain.engine?.size ?? 0,
      fuelCode: FUEL_CODES[car.powertrain.fuel]!,
      fuelCodeKR: car.powertrain.fuel,
      driveDistance,
      imageUrl: carPictureUrl(request, car.modelYear.id),
      colorCodeKr: colorData.colors.find(({ id }) => id === car.model.pictureColorId)!.name,
    })),
  );
}

const showPriceAlert = ({ id }: Member, request: ServiceRequest) =>
  answerWithResult<typeof fetchIsSubscribeCarValueChange>({
    usedCarMarketPricePush: toYesNo(subscribersOf(request).has(id)),
  });

function changePriceAlert(member: Member, request: ServiceRequest): Answer {
  const isOn = (request.body as Partial<PriceAlertSetting> | undefined)?.usedCarMarketPricePush;
  if (typeof isOn !== 'boolean') return refuseInNewApi(400, 400001, '알림 설정 값이 없습니다.');
  if (isOn) subscribersOf(request).add(member.id);
  else subscribersOf(request).delete(member.id);
  return showPriceAlert(member, request);
}

export const myCarPrice: Feature = [
  createMemberRoute('newer', 'GET', 'api/used-car/market-prices', lookUpMarketPrice),
  createMemberRoute('newer', 'GET', 'api/used-car/market-prices/pre-request', ({ id }, request) => {
    const last = lastLookupsOf(request).get(id);
    return last
      ? answerWithResult<typeof fetchMyCarPriceInCache>(last)
      : refuseInNewApi(400, 400002, '조회한 차량이 없습니다.');
  }),
  createMemberRoute('newer', 'GET', 'api/user/settings/notifications', showPriceAlert),
  createMemberRoute('newer', 'PATCH', 'api/user/settings/notifications', changePriceAlert),
];
