import { airbridgeEvent } from '@/core/analytics/eventLog';

const row = (eventName: string, action: string) => airbridgeEvent(eventName, { action, screen: '' });

// Several rows share an event's name, so a key is that name in camel case followed by the action.
// The rows are shared: who adds a field to the data copies it first.

export const click_events = {
  homeHotkeyHyundaiCapitalClick현대캐피탈: row('home_hotkey_hyundai_capital_click', '현대캐피탈'),
  'hyndaiCapitalInstantReleaseClick신속 출고': row('hyndai_capital_instant_release_click', '신속 출고'),
  'hyundaiCapitalDirectEstimateClick다이렉트 견적': row(
    'hyundai_capital_direct_estimate_click',
    '다이렉트 견적',
  ),
  'hyundaiCapitalModelListbannerClick현대캐피탈 리스트 배너 클릭': row(
    'hyundai_capital_model_listbanner_click',
    '현대캐피탈 리스트 배너 클릭',
  ),
  'shinhanDirectEstimateClick직접계산하기 버튼 클릭': row(
    'shinhan_direct_estimate_click',
    '직접계산하기 버튼 클릭',
  ),
  'mypageMycarClick로그인 유저 내 차 시세 클릭': row('mypage_mycar_click', '로그인 유저 내 차 시세 클릭'),
  'mypageMycarClick비로그인 유저 내 차 시세 클릭': row('mypage_mycar_click', '비로그인 유저 내 차 시세 클릭'),
  'mycarPriceClick내 차 시세 조회하기 버튼': row('mycar_price_click', '내 차 시세 조회하기 버튼'),
  'mycarOwnerClick개인차량 시세 조회 전환 버튼': row('mycar_owner_click', '개인차량 시세 조회 전환 버튼'),
  'mycarLeaserentClick리스 또는 법인 시세 조회 전환 버튼': row(
    'mycar_leaserent_click',
    '리스 또는 법인 시세 조회 전환 버튼',
  ),
  'mycarPriceAlrtClick팝업 닫기 버튼': row('mycar_price_alrt_click', '팝업 닫기 버튼'),
  'mycarPriceAlrtClick동의하고 시작하기 버튼': row('mycar_price_alrt_click', '동의하고 시작하기 버튼'),
  'mycarPriceResultCarchangeClick차량 변경 버튼': row('mycar_price_result_carchange_click', '차량 변경 버튼'),
  'mycarPriceResultCarchangeClick셀렉시트 변경 차량 선택': row(
    'mycar_price_result_carchange_click',
    '셀렉시트 변경 차량 선택',
  ),
  'mycarPriceResultDistanceClick주행거리 수정 버튼': row(
    'mycar_price_result_distance_click',
    '주행거리 수정 버튼',
  ),
  'mycarPriceResultDistanceClick수정하기 버튼': row('mycar_price_result_distance_click', '수정하기 버튼'),
  'mycarPriceResultSellClick최고가로 내차 팔기 버튼': row(
    'mycar_price_result_sell_click',
    '최고가로 내차 팔기 버튼',
  ),
  'mycarPriceResultAlarmClick내 차 시세 알림 받기 버튼': row(
    'mycar_price_result_alarm_click',
    '내 차 시세 알림 받기 버튼',
  ),
  'mycarPriceResultAlarmClick내 차 시세 알림 해지 버튼': row(
    'mycar_price_result_alarm_click',
    '내 차 시세 알림 해지 버튼',
  ),
  'mycarPriceResultModelchangeClick등급 변경 버튼': row(
    'mycar_price_result_modelchange_click',
    '등급 변경 버튼',
  ),
  'mycarPriceResultModelselectClick등급 변경 취소': row(
    'mycar_price_result_modelselect_click',
    '등급 변경 취소',
  ),
  'mycarPriceResultModelselectClick등급 선택': row('mycar_price_result_modelselect_click', '등급 선택'),
  'mycarPriceResultReceiveloanClick내 차로 대출받기 버튼': row(
    'mycar_price_result_receiveloan_click',
    '내 차로 대출받기 버튼',
  ),
};

export const view_events = {
  'hyundaiCapitalView현대캐피탈 뷰': row('hyundai_capital_view', '현대캐피탈 뷰'),
  'viewMycarPrice내 차 시세 화면': row('view_mycar_price', '내 차 시세 화면'),
  'viewMycarPriceResult개인 차량 시세 결과': row('view_mycar_price_result', '개인 차량 시세 결과'),
  'viewMycarPriceResult리스 또는 법인 시세 결과': row('view_mycar_price_result', '리스 또는 법인 시세 결과'),
};
