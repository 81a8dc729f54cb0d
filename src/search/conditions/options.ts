/*
 * Lists the car options by group and translates chosen option names into the ID list of a request.
 * The groups are the single source: a lookup from name to ID is derived from them when the module
 * loads, and `getOptionParameter` reads only that lookup.
 */
import type { Choice } from './types';

/**
 * The options that a car can have, in the groups of the checklist. A filter stores the name of an option, and a request
 * sends its ID.
 */
export const OPTION_GROUPS: readonly {
  title: string;
  /**
   * The position in the array sets the order within a group, not the ID: the first group starts
   * with 19, 20, 2.
   */
  options: readonly (readonly [id: number, name: string])[];
}[] = [
  {
    title: '외장/내장',
    options: [
      [19, '루프렉'],
      [20, '선루프'],
      [2, '파노라마 선루프'],
      [21, '글라스 루프'],
      [22, 'HID 헤드램프'],
      [1, 'LED 헤드램프'],
      [23, '어댑티브 LED 헤드램프'],
    ],
  },
  {
    title: '안전',
    options: [
      [24, '컴바이너 HUD'],
      [12, '윈드실드 HUD'],
      [25, '경사로 밀림 방지'],
      [5, '어댑티브 크루즈 컨트롤'],
      [6, '차로유지 보조장치'],
      [4, '자동긴급제동'],
      [26, '충돌 회피 보조'],
      [27, '차선이탈 경고장치'],
      [28, '사각지대 경고'],
      [29, '후방 교차 충돌방지 보조'],
      [30, '운전석 에어백'],
      [71, '동승석 에어백'],
      [31, '운전석 무릎 에어백'],
      [32, '사이드 에어백(앞)'],
      [33, '사이드 에어백(뒤)'],
      [34, '커튼 에어백'],
    ],
  },
  {
    title: '멀티미디어',
    options: [
      [35, '내비게이션'],
      [36, '블루투스'],
      [10, '프리미엄 오디오'],
      [37, '와이드 디스플레이'],
      [7, '애플 카플레이'],
      [9, '안드로이드 오토'],
      [38, '음성 인식'],
      [8, '무선충전'],
    ],
  },
  {
    title: '주차보조',
    options: [
      [3, '전방감지센서'],
      [39, '후방감지센서'],
      [40, '후방 카메라'],
      [41, '전방 카메라'],
      [11, '어라운드 뷰'],
      [42, '전자식 파킹브레이크'],
    ],
  },
  {
    title: '편의',
    options: [
      [43, '패들 시프트'],
      [14, '열선 스티어링 휠'],
      [44, '스마트 키'],
      [45, '자동 에어컨'],
      [46, '독립 에어컨'],
      [47, '뒷좌석 송풍구'],
      [48, '텔레스코픽 스티어링 휠'],
      [49, '전동 트렁크'],
      [50, '스마트 트렁크'],
      [13, '하이패스'],
      [51, '오토 홀드'],
      [52, '디지털 클러스터'],
      [53, '블라인드(창문)'],
      [54, '블라인드(뒷 유리)'],
      [55, '차음 유리창'],
      [56, '소프트 클로징 도어'],
      [57, '엠비언트 라이트'],
      [58, '전자제어 서스펜션'],
      [59, '에어 서스펜션'],
    ],
  },
  {
    title: '시트',
    options: [
      [60, '가죽시트'],
      [61, '프리미엄 시트'],
      [62, '운전석 전동시트'],
      [63, '조수석 전동시트'],
      [17, '메모리시트'],
      [16, '운전석 열선시트'],
      [64, '조수석 열선시트'],
      [65, '2열 열선시트'],
      [15, '운전석 통풍시트'],
      [66, '조수석 통풍시트'],
      [67, '2열 통풍시트'],
      [68, '독립식 리어시트'],
      [18, '마사지 시트'],
      [69, '뒷좌석 폴딩시트'],
      [70, '뒷좌석 리클라이닝'],
    ],
  },
];

/**
 * Flattens the groups and swaps each pair, so '선루프' leads to 20 and the names ['선루프', 'HID 헤드램프']
 * give "20,22". Names must be unique across all groups, since a `Map` keeps only the last ID for a
 * repeated key. After a label is reworded, a filter that still stores the old name silently loses
 * that option in its request.
 */
const OPTION_IDS = new Map<Choice, number>(
  OPTION_GROUPS.flatMap(({ options }) => options.map(([id, name]) => [name, id] as const)),
);

/** Converts the names of options to their ids, joined with commas. Unknown names are left out. */
export const getOptionParameter = (names: readonly Choice[]) =>
  names.flatMap((name) => OPTION_IDS.get(name) ?? []).join(',');
