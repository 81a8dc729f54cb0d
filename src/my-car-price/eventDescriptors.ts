/*
 * Turns rows of event names and actions into lookup tables of ready-made analytics events. The key
 * of each event is computed twice by the same rule: at run time for the object, and in the type
 * system, so that a misspelled key doesn't compile. The tables are built once, when the module
 * loads, and screens pass the entries to their buttons.
 */
import { airbridgeEvent, type EventDescriptor } from '@/core/analytics/eventLog';

type EventRow = readonly [eventName: string, action: string];

/**
 * Works from left to right by recursion: `mycar_price_click` becomes `mycar` plus the capitalized
 * result for `price_click`, which gives `mycarPriceClick`.
 */
type CamelCase<Name extends string> = Name extends `${infer Word}_${infer Rest}`
  ? `${Word}${Capitalize<CamelCase<Rest>>}`
  : Name;

/** The key of an event is its name in camel case, followed by its action: `mycarPriceClick내 차 시세 조회하기 버튼`. */
type EventTable<Rows extends readonly EventRow[]> = {
  readonly [Row in Rows[number] as `${CamelCase<Row[0]>}${Row[1]}`]: EventDescriptor;
};

/**
 * Must give the same result as the type `CamelCase`. The cast in `createEventTable` hides a
 * difference from the compiler, and a lookup would then return undefined.
 */
const toCamelCase = (name: string) => name.replace(/_(.)/g, (_, letter: string) => letter.toUpperCase());

/** Creates a table of analytics events. Don't change an event in it: all screens share the same objects. */
const createEventTable = <const Rows extends readonly EventRow[]>(rows: Rows) =>
  Object.fromEntries(
    rows.map(([eventName, action]) => {
      // The action belongs to the key because several rows share an event name, such as the two
      // for `mypage_mycar_click`. With the name alone, the later row would replace the earlier
      // one.
      const key = toCamelCase(eventName) + action;
      return [key, airbridgeEvent(eventName, { action, screen: '' })];
    }),
  ) as EventTable<Rows>;

export const click_events = createEventTable([
  ['home_hotkey_hyundai_capital_click', '현대캐피탈'],
  ['hyndai_capital_instant_release_click', '신속 출고'],
  ['hyundai_capital_direct_estimate_click', '다이렉트 견적'],
  ['hyundai_capital_model_listbanner_click', '현대캐피탈 리스트 배너 클릭'],
  ['shinhan_direct_estimate_click', '직접계산하기 버튼 클릭'],
  ['mypage_mycar_click', '로그인 유저 내 차 시세 클릭'],
  ['mypage_mycar_click', '비로그인 유저 내 차 시세 클릭'],
  ['mycar_price_click', '내 차 시세 조회하기 버튼'],
  ['mycar_owner_click', '개인차량 시세 조회 전환 버튼'],
  ['mycar_leaserent_click', '리스 또는 법인 시세 조회 전환 버튼'],
  ['mycar_price_alrt_click', '팝업 닫기 버튼'],
  ['mycar_price_alrt_click', '동의하고 시작하기 버튼'],
  ['mycar_price_result_carchange_click', '차량 변경 버튼'],
  ['mycar_price_result_carchange_click', '셀렉시트 변경 차량 선택'],
  ['mycar_price_result_distance_click', '주행거리 수정 버튼'],
  ['mycar_price_result_distance_click', '수정하기 버튼'],
  ['mycar_price_result_sell_click', '최고가로 내차 팔기 버튼'],
  ['mycar_price_result_alarm_click', '내 차 시세 알림 받기 버튼'],
  ['mycar_price_result_alarm_click', '내 차 시세 알림 해지 버튼'],
  ['mycar_price_result_modelchange_click', '등급 변경 버튼'],
  ['mycar_price_result_modelselect_click', '등급 변경 취소'],
  ['mycar_price_result_modelselect_click', '등급 선택'],
  ['mycar_price_result_receiveloan_click', '내 차로 대출받기 버튼'],
]);

export const view_events = createEventTable([
  ['hyundai_capital_view', '현대캐피탈 뷰'],
  ['view_mycar_price', '내 차 시세 화면'],
  ['view_mycar_price_result', '개인 차량 시세 결과'],
  ['view_mycar_price_result', '리스 또는 법인 시세 결과'],
]);
