const AHEAD_OF_UTC = 9 * 60 * 60 * 1000;

/** The day of a moment in Korea, where the service's days begin and end: "2025.03.09". */
export const koreanDay = (time: number) =>
  new Date(time + AHEAD_OF_UTC).toISOString().slice(0, 10).replaceAll('-', '.');
