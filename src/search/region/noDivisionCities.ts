/** One subsidy holds in the whole of these cities, so the picker asks for no division. */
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
