import type { Car } from '../cars/catalogue';
import { centers } from '../cars/centers';
import centerData from '../data/centers.json';
import data from '../data/consultations.json';
import type { ServiceRequest } from '../http';
import { timeMinutesAgo } from '../members';
import { createServiceState } from '../memory';

/** The car and the conditions for which a customer wants offers from dealers. */
export type ConsultationWish = {
  gradeId: number;
  payType: number;
  /** The term. For cash, both the term and the deposit are 0. */
  months: number;
  deposit: number;
  /** For a lease or a rent: the kind of the advance payment, from `SELL_TYPE`. Otherwise 0. */
  sellType: number;
  driverAge: number;
  extraIds: number[];
  colorIds: number[];
  buyDate: unknown;
  location: string;
};

type ConsultationOwner = { memberId?: number; guestId?: number };

/** A customer's request for offers. `isWaiting` is true while no dealer has answered. */
export type Consultation = ConsultationWish &
  ConsultationOwner & { id: number; madeAt: string; isWaiting?: boolean };

export const SELL_TYPE = { deposit: 2, advance: 3 } as const;

/** All consultations, the newest first. */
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

/**
 * Finds up to three dealers who make an offer for the car. Dealers of the brand in the customer's city come first, then
 * those with the highest discount. A brand without dealers gets dealers of other brands, who act as agents. Nobody makes
 * an offer for a car that has no price yet.
 */
export function findDealers({ brand, grade }: Car, location: string) {
  if (grade.price === 0) return [];
  const brandDealers = dealers.filter(({ center }) => center.brandId === brand.id);
  const hasBrandDealers = brandDealers.length > 0;
  const candidates = hasBrandDealers ? brandDealers : dealers.slice(brand.id, brand.id + 2);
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
      company: hasBrandDealers ? center.name : '',
      price: grade.price - grade.discountCash - discountExtra,
    }));
}
