import { getLastTwoDigits, joinTexts } from '@/core/format';

/** Returns a text such as "그랜저 23년식", or the model alone if the year is unknown. */
export const formatModelWithYear = (model?: string | null, year?: number | string | null) =>
  joinTexts(model, year && `${getLastTwoDigits(Number(year))}년식`);
