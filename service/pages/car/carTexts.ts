import type { Car } from '../../cars/catalogue';

export const formatNumber = (amount: number) => amount.toLocaleString('ko-KR');

export const formatWon = (amount: number) => `${formatNumber(amount)}원`;

/** An amount in 만원 (10,000 won). It is rounded down, as in the app's lists. */
export const formatManwon = (amount: number) => `${formatNumber(Math.floor(amount / 10_000))}만원`;

/** True if the car has a price. Cars that are not released yet have a price of 0. */
export const hasPrice = ({ grade }: Car) => grade.price > 0;

/** The price of the car with its present discount. */
export const formatCurrentPrice = (car: Car) =>
  hasPrice(car) ? formatManwon(car.grade.price - car.grade.discountCash) : '미정';

export const getModelName = ({ brand, model }: Car) => `${brand.name} ${model.name}`;

export const getFullCarName = (car: Car) => `${car.modelYear.year} ${getModelName(car)} ${car.grade.name}`;

const EVERYDAY_FUEL_NAMES: Record<string, string | undefined> = { 휘발유: '가솔린', 경유: '디젤' };

export const getFuelName = ({ powertrain: { fuel } }: Car) => EVERYDAY_FUEL_NAMES[fuel] ?? fuel;

type SaleState = {
  label: string;
  tone: 'upcoming' | 'selling' | 'ended';
  /** Only for cars that are not for sale: the reason. The page shows this text instead of the buttons for buying. */
  notOfferedReason?: string;
};

const DISCONTINUED: SaleState = { label: '단종', tone: 'ended', notOfferedReason: '판매가 끝난 차량이에요' };

const SALE_STATES: Record<number, SaleState> = {
  1: { label: '출시예정', tone: 'upcoming', notOfferedReason: '가격 공개를 기다리고 있어요' },
  2: { label: '사전예약', tone: 'upcoming' },
  3: { label: '판매중', tone: 'selling' },
  4: { label: '대기필요', tone: 'selling' },
  5: { ...DISCONTINUED, label: '단종 전 완판' },
  6: DISCONTINUED,
  7: { label: '판매일시중단', tone: 'ended', notOfferedReason: '판매가 잠시 멈춘 차량이에요' },
  8: { label: '이월할인', tone: 'selling' },
  9: { label: '제조사판매', tone: 'ended', notOfferedReason: '제조사에서만 판매해요' },
  10: { label: '소량재고', tone: 'selling' },
  11: DISCONTINUED,
};

export const getSaleState = ({ grade }: Car) => SALE_STATES[grade.state]!;

export const formatDuration = (minutes: number) =>
  [minutes >= 60 && `${Math.floor(minutes / 60)}시간`, minutes % 60 > 0 && `${minutes % 60}분`]
    .filter(Boolean)
    .join(' ');
