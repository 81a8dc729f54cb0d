import { getLastTwoDigits } from '@/core/format';

/** "그랜저 23년식". A car whose year is not known goes by its model alone. */
export const withModelYear = (model = '', year?: number | string | null) =>
  year ? `${model} ${getLastTwoDigits(Number(year))}년식` : model;
