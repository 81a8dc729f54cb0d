import type { Car } from '../cars/catalogue';
import { centers } from '../cars/centers';
import centerData from '../data/centers.json';
import data from '../data/consultations.json';
import type { ServiceRequest } from '../http';
import { timeMinutesAgo } from '../members';
import { createServiceState } from '../memory';

/** What somebody wants a dealer's offer for. */
export type ConsultationWish = {
  gradeId: number;
  payType: number;
  /** Both 0 for cash. */
  months: number;
  deposit: number;
  /** What the up-front money of a lease or a rent is: see `SELL_TYPE`. Otherwise 0. */
  sellType: number;
  driverAge: number;
  extraIds: number[];
  colorIds: number[];
  buyDate: unknown;
  location: string;
};

type ConsultationOwner = { memberId?: number; guestId?: number };

/** `isWaiting`: no dealer has answered yet. */
export type Consultation = ConsultationWish &
  ConsultationOwner & { id: number; madeAt: string; isWaiting?: boolean };

export const SELL_TYPE = { deposit: 2, advance: 3 } as const;

/** The newest first. */
export const consultationsOf = createServiceState((): Consultation[] =>
  data.consultations.map(({ madeMinutesAgo = 0, madeAt = timeMinutesAgo(madeMinutesAgo), ...rest }) => ({
    ...rest,
    madeAt,
  })),
);

export function addConsultation(
  request: ServiceRequest,
  owner: ConsultationOwner,
  wish: ConsultationWish,
): void {
  const all = consultationsOf(request);
  const id = Math.max(...all.map((one) => one.id)) + 1;
  all.unshift({ ...wish, ...owner, id, madeAt: new Date().toISOString() });
}

const MOST_DEALERS = 3;

const dealers = centerData.dealers.map((dealer) => ({
  ...dealer,
  center: centers.find(({ id }) => id === dealer.centerId)!,
}));

/** The brand's dealers, those nearby first. For a brand that has none, agents without a showroom step in. None can make an offer before the price is out. */
export function matchDealers({ brand, grade }: Car, location: string) {
  if (grade.price === 0) return [];
  const own = dealers.filter(({ center }) => center.brandId === brand.id);
  const candidates = own.length ? own : dealers.slice(brand.id, brand.id + 2);
  return candidates
    .sort(
      (one, other) =>
        Number(other.center.city.name === location) - Number(one.center.city.name === location) ||
        other.discountExtra - one.discountExtra,
    )
    .slice(0, MOST_DEALERS)
    .map(({ id, name, center, discountExtra }) => ({
      id,
      name,
      company: own.length ? center.name : '',
      price: grade.price - grade.discountCash - discountExtra,
    }));
}
