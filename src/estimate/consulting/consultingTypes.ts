import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';

import { RENT_AGE_TYPE } from '../calculator/buyTypeTables';

/** The ways to buy that a dealer consults on, by the route's word for them. */
export const BUY_TYPE = {
  cash: BUY_TYPES_PARAMS.CASH,
  installment: BUY_TYPES_PARAMS.INSTALLMENT,
  lease: BUY_TYPES_PARAMS.LEASE,
  rent: BUY_TYPES_PARAMS.RENT,
} as const;

/** What the up-front money of a lease or a rent is: 보증금 or 선납금. */
export const DEPOSIT_TYPE = { deposit: 2, prepaid: 3 } as const;

/** The bands of a driver's age that a rent depends on, each by its first year. */
export const AGE_TYPE = {
  twentyOneYrs: RENT_AGE_TYPE.minimum,
  twentySixYrs: RENT_AGE_TYPE.standard,
} as const;
