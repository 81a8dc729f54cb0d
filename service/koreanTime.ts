const HOUR = 60 * 60 * 1000;
const DAY = 24 * HOUR;

/** A moment by the clock in Korea, where the service's days begin and end: "2025-03-09 18:00:00". */
export const formatKoreanTime = (moment: number) =>
  new Date(moment + 9 * HOUR).toISOString().slice(0, 19).replace('T', ' ');

/** As people read it: "2025.03.09". */
export const formatKoreanDay = (moment: number) => formatKoreanTime(moment).slice(0, 10).replaceAll('-', '.');

/** The data says how long ago things happened, so that it never looks old. */
export const dateDaysAgo = (days: number) => formatKoreanTime(Date.now() - days * DAY).slice(0, 10);
