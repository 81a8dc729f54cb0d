import { getMatchedObjKeyValue } from '@/core/utils';

/** The options by the server's ids. A filter holds their names. */
export const OPTION_TYPE_NAME = {
  1: 'LED 헤드램프',
  2: '파노라마 선루프',
  3: '전방감지센서',
  4: '자동긴급제동',
  5: '어댑티브 크루즈 컨트롤',
  6: '차로유지 보조장치',
  7: '애플 카플레이',
  8: '무선충전',
  9: '안드로이드 오토',
  10: '프리미엄 오디오',
  11: '어라운드 뷰',
  12: '윈드실드 HUD',
  13: '하이패스',
  14: '열선 스티어링 휠',
  15: '운전석 통풍시트',
  16: '운전석 열선시트',
  17: '메모리시트',
  18: '마사지 시트',
  19: '루프렉',
  20: '선루프',
  21: '글라스 루프',
  22: 'HID 헤드램프',
  23: '어댑티브 LED 헤드램프',
  24: '컴바이너 HUD',
  25: '경사로 밀림 방지',
  26: '충돌 회피 보조',
  27: '차선이탈 경고장치',
  28: '사각지대 경고',
  29: '후방 교차 충돌방지 보조',
  30: '운전석 에어백',
  31: '운전석 무릎 에어백',
  32: '사이드 에어백(앞)',
  33: '사이드 에어백(뒤)',
  34: '커튼 에어백',
  35: '내비게이션',
  36: '블루투스',
  37: '와이드 디스플레이',
  38: '음성 인식',
  39: '후방감지센서',
  40: '후방 카메라',
  41: '전방 카메라',
  42: '전자식 파킹브레이크',
  43: '패들 시프트',
  44: '스마트 키',
  45: '자동 에어컨',
  46: '독립 에어컨',
  47: '뒷좌석 송풍구',
  48: '텔레스코픽 스티어링 휠',
  49: '전동 트렁크',
  50: '스마트 트렁크',
  51: '오토 홀드',
  52: '디지털 클러스터',
  53: '블라인드(창문)',
  54: '블라인드(뒷 유리)',
  55: '차음 유리창',
  56: '소프트 클로징 도어',
  57: '엠비언트 라이트',
  58: '전자제어 서스펜션',
  59: '에어 서스펜션',
  60: '가죽시트',
  61: '프리미엄 시트',
  62: '운전석 전동시트',
  63: '조수석 전동시트',
  64: '조수석 열선시트',
  65: '2열 열선시트',
  66: '조수석 통풍시트',
  67: '2열 통풍시트',
  68: '독립식 리어시트',
  69: '뒷좌석 폴딩시트',
  70: '뒷좌석 리클라이닝',
  71: '동승석 에어백',
} as const;

const named = (ids: (keyof typeof OPTION_TYPE_NAME)[]): string[] => ids.map((id) => OPTION_TYPE_NAME[id]);

const INTERIOR_EXTERIOR_OPTION_LIST = named([19, 20, 2, 21, 22, 1, 23]);
const SAFETY_OPTION_LIST = named([24, 12, 25, 5, 6, 4, 26, 27, 28, 29, 30, 71, 31, 32, 33, 34]);
const MULTIMEDIA_OPTION_LIST = named([35, 36, 10, 37, 7, 9, 38, 8]);
const PARKING_SUPPORT_OPTION_LIST = named([3, 39, 40, 41, 11, 42]);
const CONVENIENCE_OPTION_LIST = named([
  43, 14, 44, 45, 46, 47, 48, 49, 50, 13, 51, 52, 53, 54, 55, 56, 57, 58, 59,
]);
const SEAT_OPTION_LIST = named([60, 61, 62, 63, 17, 16, 64, 65, 15, 66, 67, 68, 18, 69, 70]);

export const OPTION_GROUPS = [
  { title: '외장/내장', optionList: INTERIOR_EXTERIOR_OPTION_LIST },
  { title: '안전', optionList: SAFETY_OPTION_LIST },
  { title: '멀티미디어', optionList: MULTIMEDIA_OPTION_LIST },
  { title: '주차보조', optionList: PARKING_SUPPORT_OPTION_LIST },
  { title: '편의', optionList: CONVENIENCE_OPTION_LIST },
  { title: '시트', optionList: SEAT_OPTION_LIST },
];

/** The ids of the known names, in the order of the names. */
export const getOptionParameter = (names: readonly unknown[]) =>
  names
    .map((name) => getMatchedObjKeyValue(OPTION_TYPE_NAME, name))
    .filter((id) => !Number.isNaN(id))
    .join(',');
