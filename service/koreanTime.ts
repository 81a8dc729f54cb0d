const HOUR = 60 * 60 * 1000;
const DAY = 24 * HOUR;

/** A time in milliseconds as date and time in Korea: "2025-03-09 18:00:00". All days of the service are Korean days. */
export const formatKoreanTime = (moment: number) =>
  new Date(moment + 9 * HOUR).toISOString().slice(0, 19).replace('T', ' ');

/** A time in milliseconds as a Korean date for users: "2025.03.09". */
export const formatKoreanDay = (moment: number) => formatKoreanTime(moment).slice(0, 10).replaceAll('-', '.');

/**
 * The Korean date that many days before today: "2025-03-09". The data has ages instead of dates, so it never looks old.
 */
export const dateDaysAgo = (days: number) => formatKoreanTime(Date.now() - days * DAY).slice(0, 10);
