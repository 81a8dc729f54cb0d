import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';

/** The ways to buy that a dealer consults on, by the route's word for them. */
export const BUY_TYPE = {
  cash: BUY_TYPES_PARAMS.CASH,
  installment: BUY_TYPES_PARAMS.INSTALLMENT,
  lease: BUY_TYPES_PARAMS.LEASE,
  rent: BUY_TYPES_PARAMS.RENT,
} as const;

/** What the up-front money of a lease or a rent is: 보증금 or 선납금. */
export const DEPOSIT_TYPE = { deposit: 2, prepaid: 3 } as const;
