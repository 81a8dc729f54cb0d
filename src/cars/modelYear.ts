import { getLastTwoDigits, joinTexts } from '@/core/format';

/** "그랜저 23년식". A car whose year is not known goes by its model alone. */
export const formatModelWithYear = (model?: string | null, year?: number | string | null) =>
  joinTexts(model, year && `${getLastTwoDigits(Number(year))}년식`);
