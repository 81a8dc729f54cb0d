import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';

import { RENT_AGE_TYPE } from '../calculator/buyTypeTables';

/** The buy types that dealers give a consultation about, by the value of the route parameter `payType`. */
export const BUY_TYPE = {
  cash: BUY_TYPES_PARAMS.CASH,
  installment: BUY_TYPES_PARAMS.INSTALLMENT,
  lease: BUY_TYPES_PARAMS.LEASE,
  rent: BUY_TYPES_PARAMS.RENT,
} as const;

/** For a lease or a rent, the buyer pays either a deposit (보증금) or an advance (선납금) at the start. */
export const DEPOSIT_TYPE = { deposit: 2, prepaid: 3 } as const;

/** The price of a rent depends on the age group of the driver. Each group is named by its lowest age. */
export const AGE_TYPE = {
  twentyOneYrs: RENT_AGE_TYPE.minimum,
  twentySixYrs: RENT_AGE_TYPE.standard,
} as const;
