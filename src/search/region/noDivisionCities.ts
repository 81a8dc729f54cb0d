/** In these cities, the subsidy is the same everywhere. So the region picker doesn't ask for a division. */
export const NO_DIVISION_CITY_LIST: readonly string[] = [
  '서울',
  '부산',
  '대구',
  '인천',
  '광주',
  '대전',
  '울산',
  '세종',
  '제주',
];
