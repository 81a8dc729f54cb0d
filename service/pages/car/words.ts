/*
 * Turns the numbers and codes of a car into the Korean texts that visitors read: amounts, names,
 * fuels, sale states and durations. The functions are pure and build on each other, so a price
 * text passes through the cut to 만원 and then the grouping of digits. The sale states form a fixed
 * table, looked up by the state number of the grade.
 */
import type { Car } from '../../cars/catalogue';

export const withCommas = (amount: number) => amount.toLocaleString('ko-KR');

export const won = (amount: number) => `${withCommas(amount)}원`;

/** Cut, not rounded, as in the app's lists. */
export const manwon = (amount: number) => `${withCommas(Math.floor(amount / 10_000))}만원`;

/** A price of 0 is not fixed yet. */
export const isPriced = ({ grade }: Car) => grade.price > 0;

/** What the car costs today. */
export const priceText = (car: Car) =>
  isPriced(car) ? manwon(car.grade.price - car.grade.discountCash) : '미정';

export const modelName = ({ brand, model }: Car) => `${brand.name} ${model.name}`;

export const fullName = (car: Car) => `${car.modelYear.year} ${modelName(car)} ${car.grade.name}`;

/**
 * Fuels that are not listed here keep the name from the data.
 */
const EVERYDAY_FUEL_NAMES: Record<string, string | undefined> = { 휘발유: '가솔린', 경유: '디젤' };

export const fuelName = ({ powertrain: { fuel } }: Car) => EVERYDAY_FUEL_NAMES[fuel] ?? fuel;

/**
 * `closedBecause` is also the switch: a state without it is open for estimates and consultations.
 */
type SaleState = {
  label: string;
  tone: 'upcoming' | 'selling' | 'ended';
  /** Why there is neither an estimate nor a consultation. */
  closedBecause?: string;
};

/**
 * The states 6 and 11 share this very object, so it must not be changed at run time.
 */
const DISCONTINUED: SaleState = { label: '단종', tone: 'ended', closedBecause: '판매가 끝난 차량이에요' };

/**
 * State 5 copies the discontinued state and replaces only the label, so it keeps the tone and the
 * reason.
 */
const SALE_STATES: Record<number, SaleState> = {
  1: { label: '출시예정', tone: 'upcoming', closedBecause: '가격 공개를 기다리고 있어요' },
  2: { label: '사전예약', tone: 'upcoming' },
  3: { label: '판매중', tone: 'selling' },
  4: { label: '대기필요', tone: 'selling' },
  5: { ...DISCONTINUED, label: '단종 전 완판' },
  6: DISCONTINUED,
  7: { label: '판매일시중단', tone: 'ended', closedBecause: '판매가 잠시 멈춘 차량이에요' },
  8: { label: '이월할인', tone: 'selling' },
  9: { label: '제조사판매', tone: 'ended', closedBecause: '제조사에서만 판매해요' },
  10: { label: '소량재고', tone: 'selling' },
  11: DISCONTINUED,
};

/**
 * The state must be one of the numbers 1 to 11. The `!` only silences the compiler; any other
 * number gives undefined.
 */
export const saleStateOf = ({ grade }: Car) => SALE_STATES[grade.state]!;

/**
 * Parts that are zero are left out: 90 gives "1시간 30분", 60 gives "1시간" and 45 gives "45분". For 0
 * the text is empty.
 */
export const duration = (minutes: number) =>
  [minutes >= 60 && `${Math.floor(minutes / 60)}시간`, minutes % 60 > 0 && `${minutes % 60}분`]
    .filter(Boolean)
    .join(' ');
