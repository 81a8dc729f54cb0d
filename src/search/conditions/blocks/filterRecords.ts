/** The conditions as analytics names them. */
export const SEARCH_SECTION_TITLE = {
  price: '가격대',
  carType: '차종',
  fuelType: '연료',
  capacity: '승차정원',
  brandId: '제조사',
  fuelValue: '연비',
  drivingSystem: '구동방식',
  engineType: '엔진형식',
  intakeSystem: '흡기계통',
  ccValue: '배기량',
  torqueValue: '최대토크',
  powerValue: '최고출력',
  transmissionType: '변속기',
  zeroToHundredValue: '제로백',
  option: '옵션',
  city: '등록 기준지',
  electricPower: '전지',
  batteryCapacity: '배터리용량',
  distanceToEmpty: '주행가능거리',
  maximumSpeed: '최고속도',
  motorTorque: '모터 최대토크',
  motorPower: '모터 최고출력',
} as const;

type Section = keyof typeof SEARCH_SECTION_TITLE;

export type ConditionReport = Partial<Record<Section, string | boolean | readonly string[]>>;

/** Of the other conditions only the use is reported. */
const WITH_LABEL: readonly string[] = [
  'price',
  'city',
  'carType',
  'fuelType',
  'capacity',
  'drivingSystem',
  'option',
];

/** One record for each condition that is set, in the order of the report's keys. */
export const toFilterRecords = (report: ConditionReport) =>
  Object.entries(report)
    .filter(([, value]) => value)
    .map(([key, value]) => ({
      action: SEARCH_SECTION_TITLE[key as Section],
      ...(WITH_LABEL.includes(key) && { label: String(value) }),
    }));
