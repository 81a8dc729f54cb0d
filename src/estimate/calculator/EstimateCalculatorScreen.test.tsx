/*
 * Runs the calculator screen with the app's store against a test service, and checks what the user
 * sees, what is requested, which events are reported and where navigation leads. The overrides,
 * the recorded requests, the store and the query cache are shared between tests, so `beforeEach`
 * resets them. A typical test opens a car with `open`, selects a tab with `showTab`, acts with
 * `press`, and then reads the screen, `state`, `sent` or `dataOf`. The moment of an override
 * matters: one that is pushed before `open` also answers the requests of the opening.
 */
import { CommonActions } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Linking, ScrollView } from 'react-native';

import { apiClient } from '@/core/api/http';
import { queryClient } from '@/core/api/query';
import { settings } from '@/core/config/settings';
import { navigate, navigationRef } from '@/core/navigation/navigation';
import { handleCleanUpAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import { answerWithData, createRoute, refuse, type Route } from '@service/http';
import { actAndSettle, renderStack, topRoute, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { signInAs } from '@test/signInAs';

import EstimateCalculatorScreen from './EstimateCalculatorScreen';
import type { RegisterTaxRequest } from './types';

// A fixed size lets pictures render without being loaded and measured. Jest moves this call above
// the imports, so the screen already gets the replacement.
jest.mock('@/ui/pictures/imageSize', () => ({ useImageSize: () => [360, 120] }));

const DOMESTIC = 1029;
const IMPORTED = 1361;
const CONSULT = '입력한 조건으로 구매 상담 신청하기';
const APPLY = '입력한 조건으로 카브린 오토캐시백 신청하기';

/**
 * The service holds a reference to this array, so tests change it in place with `push`, `splice`
 * or `length = 0`. A new array would not reach the service.
 */
const overrides: Route[] = [];
const service = runService({ overrides });
const events = watchEvents();
/**
 * A function, because each dispatch can replace the state object. A stored reference would keep
 * showing the old values.
 */
const state = () => store.getState().estimateCalculator;
/**
 * The data is wrapped in an array so that `flatMap` removes one level and no more. An event
 * without data then still counts as one entry.
 */
const dataOf = (event: string) => events().flatMap(([name, data]) => (name === event ? [data] : []));
const sent = (path: string) => service.current.requests.filter(({ url }) => url.pathname.endsWith(path));

/**
 * Waits until the terms are loaded and the first card estimate is reported, so that a test does
 * not act in the middle of the opening. `params` is spread last and can therefore replace
 * `gradeId` and `from`.
 */
async function open(gradeId: number, params = {}): Promise<void> {
  await renderStack('EstimateCalculator', EstimateCalculatorScreen, { gradeId, from: 'home', ...params });
  await screen.findByRole('tab', { name: '카드 할부' });
  await waitFor(() => expect(state().isSelectedCarDurationLoading).toBe(false));
  await waitFor(() => expect(dataOf('estimate_card_installment_click')).not.toEqual([]));
}

/**
 * Waits for the element to appear. Hidden elements are left out, so that a press does not hit a
 * part of the screen that the user cannot see.
 */
const press = async (role: string, name: string | RegExp) =>
  fireEvent.press(await screen.findByRole(role, { name, includeHiddenElements: false }));

/**
 * The selected tab is written into the route params. Waiting for `payType` there makes sure that
 * the change is complete before the test goes on.
 */
async function showTab(name: string, payType: string): Promise<void> {
  await press('tab', name);
  await waitFor(() => expect(topRoute()[1]).toMatchObject({ payType }));
}

const tabs = () => screen.getAllByRole('tab').length;

// The store and the query cache outlive a rendered screen. Without this reset, selections,
// requests and cached replies of one test would leak into the next.
beforeEach(() => {
  overrides.length = 0;
  service.current.requests.length = 0;
  store.dispatch(handleCleanUpAction());
  queryClient.clear();
});

test('the first estimates are for the opened car, not for the previous one', async () => {
  await open(DOMESTIC);
  await press('checkbox', /파노라마 선루프/);
  // Changes the car within the mounted screen, as a link would. The screen uses the grade as its
  // `key`, so a new calculator starts and the sunroof selected above must be gone.
  act(() => navigationRef.dispatch(CommonActions.setParams({ gradeId: IMPORTED })));
  await screen.findByText('*위 최대 할인은 BMW 금융상품 이용 시 적용되는 할인입니다.');
  screen.getByText('최대 할인 -480만원');
  await waitFor(() => expect(sent('register-tax')).toHaveLength(3));
  // `arrayContaining` ignores the order and permits further requests. `slice(1)` drops the first
  // request, which was sent while the domestic car was open.
  expect(
    sent('/calculator')
      .slice(1)
      .map(({ body }) => body),
  ).toEqual(
    expect.arrayContaining([
      expect.objectContaining({ buy_type: 0, id_cargrade: IMPORTED, prepaid: 2097, car_options: '' }),
      { buy_type: 1, id_cargrade: IMPORTED, id_user: null },
    ]),
  );

  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  await press('button', '직접 계산하기');
  expect(openURL).toHaveBeenCalledWith(settings.cardInstallmentLink);
});

test('the selected options stay when a link opens the same car again', async () => {
  await open(DOMESTIC, { gradeId: String(DOMESTIC) });
  await press('checkbox', /선루프/);
  // The screen was opened with the ID as a text, and the link passes a number. Both become the
  // same number and thus the same `key`, so the calculator is not started anew.
  await actAndSettle(() => navigate('EstimateCalculator', { gradeId: DOMESTIC }));
  await settled();
  expect(state().selectedOptions).toHaveLength(1);
});

test('only one option of a group can be selected, and its price is added to the total', async () => {
  await open(DOMESTIC);
  await press('checkbox', /18인치/);
  expect(screen.getByRole('checkbox', { name: /19인치/ })).toBeDisabled();
  expect(screen.getByRole('checkbox', { name: /선루프/ })).toBeEnabled();
  // The car costs 36,930,000 and the option 490,000, which makes 37,420,000. The prepayment of 30%
  // follows the new total: 11,226,000.
  screen.getByText('37,420,000원');
  screen.getByText('30% / 11,226,000원');
  await press('checkbox', /18인치/);
  expect(screen.getByRole('checkbox', { name: /19인치/ })).toBeEnabled();
});

test('if the car cannot be loaded, the user can retry', async () => {
  overrides.push(createRoute('calculator', 'POST', 'V7/calculator-car-info', () => refuse(500, 'down')));
  await renderStack('EstimateCalculator', EstimateCalculatorScreen, { gradeId: DOMESTIC });
  await screen.findByText('견적을 불러오지 못했습니다.');
  // Removing the override lets the retry reach the normal reply of the service.
  overrides.length = 0;
  await press('button', '다시 시도하기');
  await screen.findByText('2.5 프리미엄');
});

test('if the terms cannot be loaded, a message says so, and the tabs for rent and lease appear after a retry', async () => {
  const failure = '렌트와 리스 조건을 불러오지 못했습니다.';
  overrides.push(
    createRoute('calculator', 'POST', 'V7/compatible-multiple-buy-request-prepare', () =>
      refuse(500, 'down'),
    ),
  );
  await open(DOMESTIC);
  screen.getByText(failure);
  // Card instalments, instalments and cash do not depend on the terms, so three tabs remain. Rent
  // and lease make it five after the retry.
  expect(tabs()).toBe(3);
  overrides.length = 0;
  await press('button', '다시 시도하기');
  await screen.findByRole('tab', { name: '리스' });
  expect([tabs(), screen.queryByText(failure)]).toEqual([5, null]);
});

test('a car without a price has no estimate, but a button for a consultation', async () => {
  await renderStack('EstimateCalculator', EstimateCalculatorScreen, { gradeId: 1110, payType: 'lease' });
  await screen.findByText('가격 미정');
  await settled();
  expect(screen.queryAllByText(/\d원|만원/)).toEqual([]);
  // `sent` compares the end of the path, so these three cover the estimate, the tax and the cash
  // benefits. None of them may be requested without a price.
  expect(['/calculator', 'register-tax', 'prepayed'].flatMap(sent)).toEqual([]);
  await press('button', '구매 상담 신청하기');
  expect(topRoute()).toEqual(['Consulting', { url: '/consulting?id_cargrade=1110', from: 'estimate' }]);
});

describe('an estimate', () => {
  const RESULT = '견적 계산 결과';

  test.each([
    ['리스', 'lease', 'checkbox', /선루프/],
    ['리스', 'lease', 'radio', '20%'],
    ['렌트', 'rent', 'radio', '만 21-25세'],
    ['카드 할부', 'adInstallment', 'radio', '12개월'],
  ])(
    'for a %s disappears when an input changes, until the user calculates it again',
    async (tab, payType, role, name) => {
      await open(DOMESTIC);
      // The card tab is already selected after `open`. Pressing it would be no change of the tab.
      if (tab !== '카드 할부') await showTab(tab, payType);
      await press('button', `${tab} 견적 계산하기`);
      await screen.findByText(RESULT);
      await press(role, name);
      expect(screen.queryByText(RESULT)).toBeNull();
      await press('button', `${tab} 견적 계산하기`);
      await screen.findByText(RESULT);
    },
  );

  test('that fails shows a message, and the conditions stay', async () => {
    const toast = jest.spyOn(Toast, 'show');
    await open(DOMESTIC);
    await showTab('리스', 'lease');
    await press('radio', '20%');
    // Pushed after the opening, so that the first card estimate still succeeds and the toast can
    // only come from the lease.
    overrides.push(createRoute('calculator', 'POST', 'V7/calculator', () => refuse(500, 'down')));
    await press('button', '리스 견적 계산하기');
    await waitFor(() => expect(toast).toHaveBeenCalledWith('에러가 발생했습니다'));
    expect(screen.getByRole('radio', { name: '20%' })).toBeChecked();
    overrides.length = 0;
    await press('button', '리스 견적 계산하기');
    await screen.findByText(RESULT);
  });
});

test('the Casper has no cashback tabs and no note on the excise tax', async () => {
  overrides.push(
    createRoute('calculator', 'POST', 'V7/compatible-multiple-buy-request-prepare', () => ({ body: {} })),
  );
  // The empty reply brings no terms for rent and lease, and this car has no tabs for instalments
  // and cash either, so one tab is left.
  await open(1051);
  expect([tabs(), screen.queryByText(/개별소비세/)]).toEqual([1, null]);
});

test('only a push notification can select a tab by `payType`, and each change of the tab is reported once', async () => {
  // Opened from the home screen, `payType` has no effect and the card tab stays selected. Below,
  // the same parameter works with `from: 'push'`, even in capital letters.
  await open(IMPORTED, { payType: 'lease' });
  expect(screen.getByRole('tab', { name: '카드 할부' })).toBeSelected();
  screen.unmount();

  await open(IMPORTED, { payType: 'LEASE', from: 'push' });
  await press('button', '리스 견적 계산하기');
  await screen.findByText(CONSULT);
  await showTab('렌트', 'rent');
  expect(screen.queryByText(CONSULT)).toBeNull();
  // Returning to the lease brings its consultation button back without a new calculation, which is
  // why the lease click is counted once at the end.
  await showTab('리스', 'lease');
  await press('button', CONSULT);
  const conditions = {
    car: { id_cargrade: 1361, pay_type: 3, duration: 48, prepaid_or_deposit: 20 },
    options: {},
  };
  await waitFor(() =>
    expect(topRoute()).toEqual(['Consulting', { payType: 'lease', conditions, from: 'estimate' }]),
  );
  // The first entry comes from the push notification and the other two from the presses, so a tab
  // that is selected by a parameter is reported as well.
  expect(dataOf('estimate_tab_click')).toEqual(
    ['리스 탭', '렌트 탭', '리스 탭'].map((action) => ({ action })),
  );
  expect(dataOf('estimate_lease_click')).toHaveLength(1);
});

test('the tax of a cash estimate is requested again when the options change', async () => {
  overrides.push(
    createRoute('main', 'POST', 'v7/car/register-tax', ({ body }) => {
      const { id_cargrade_option_arr: options } = body as RegisterTaxRequest;
      // The tax depends on the number of options, so the amount on the screen tells which request
      // it belongs to: 5,000,000 without options and 5,070,000 with one.
      return answerWithData({ register_tax: 5_000_000 + options.length * 70_000 });
    }),
  );
  await open(IMPORTED);
  await showTab('일시불', 'cash');
  await screen.findByText('+5,000,000원');
  fireEvent.press(screen.getAllByRole('checkbox')[0]!);
  await screen.findByText('+5,070,000원');
});

test.each([
  [[24, 36, 48], 48],
  [[24, 36], 36],
])(
  'if the car lacks the selected term, its terms %j change the selection to %i',
  async (available_duration, term) => {
    await open(IMPORTED);
    await showTab('렌트', 'rent');
    // The user's own choice is 60 months. The next car lacks that term, and in both rows the
    // longest one it has is selected instead.
    await press('radio', '60개월');
    screen.unmount();
    const infos = [{ pay_type: 4, monthly_pay: 1, available_duration }];
    overrides.push(
      createRoute('calculator', 'POST', 'V7/compatible-multiple-buy-request-prepare', () => ({
        body: { infos },
      })),
    );
    await open(DOMESTIC);
    await showTab('렌트', 'rent');
    expect(screen.getByRole('radio', { name: `${term}개월` })).toBeChecked();
    await press('button', '렌트 견적 계산하기');
    await press('button', CONSULT);
    // The replaced term must also reach the request and the consultation page, not just the radio
    // button.
    expect(sent('/calculator').at(-1)?.body).toMatchObject({ duration: term });
    expect(topRoute()[1]).toMatchObject({ conditions: { car: { duration: term } } });
    screen.unmount();

    overrides.length = 0;
    // With a car that has 60 months, the first choice is back. So the replacement must not
    // overwrite what the user selected.
    await open(IMPORTED);
    await showTab('렌트', 'rent');
    expect(screen.getByRole('radio', { name: '60개월' })).toBeChecked();
  },
);

describe('offers', () => {
  // The discount of an offer, 5,000,000, differs on purpose from the 3,500,000 of the report
  // below, so that the sums reveal which of them was used.
  const offer = (capital_name: string, realrate: number, monthy_pay: number) => ({
    capital_name,
    realrate,
    monthy_pay,
    discountPrice: 5_000_000,
  });
  const additional_list = [
    offer('롯데캐피탈', 4.1, 101),
    offer('DGB 캐피탈 다이렉트', 4.2, 102),
    offer('삼성카드 다이렉트 오토 할부', 4.3, 103),
    offer('BMW 파이낸셜', 4.9, 104),
    offer('KB캐피탈', 5.5, 105),
  ];
  const report = { base_price: 50_000_000, option_price: 2_000_000, discount: 3_500_000, additional_list };
  const answer = (body: object) =>
    overrides.push(createRoute('calculator', 'POST', 'V7/calculator', () => ({ body })));
  // Returns the names on the screen in the order of `additional_list`, not in the order in which
  // they are displayed. `queryByText` throws if a name appears twice.
  const lenders = () =>
    additional_list.flatMap(({ capital_name: name }) => (screen.queryByText(name) ? name : []));

  test('of the brand’s finance company have a tab, and the consultation page is told if it is selected', async () => {
    answer({ ...report, interast_rate_jasa: 4.9 });
    const scrollTo = jest.spyOn(ScrollView.prototype, 'scrollTo');
    await open(IMPORTED);
    await showTab('할부', 'installment');
    await press('button', '할부 견적 계산하기');
    await screen.findByText('연4.9%~');
    // 50,000,000 for the car plus 2,000,000 for options, less the 5,000,000 of the offer. On the
    // tab for the lowest rate, the report's 3,500,000 is deducted instead, which gives 48,500,000.
    screen.getByText('47,000,000원');
    expect([lenders(), state().isJasa]).toEqual([['BMW 파이낸셜'], true]);
    await waitFor(() => expect(scrollTo).toHaveBeenCalledWith({ y: 590, animated: true }));

    await press('tab', '최저 금리');
    screen.getByText('48,500,000원');
    expect([lenders(), state().isJasa]).toEqual([['KB캐피탈'], false]);
    await press('button', /최저 월납입금/);
    screen.getByText('연 5.5%~');
    // The second press repeats the same choice, and one event is expected for both.
    await press('button', /최저 월납입금/);
    expect(dataOf('estimate_result_interest_click')).toHaveLength(1);

    await showTab('일시불', 'cash');
    await screen.findByText('-3,400,000원');
    // Coming back selects the brand's finance company again, although the other list was selected
    // before. `isJasa` has to follow, because the consultation page depends on it.
    await showTab('할부', 'installment');
    expect(state().isJasa).toBe(true);
    screen.getByText(CONSULT);
  });

  test('are one list with the discount of the car if the brand’s finance company makes none', async () => {
    answer({ ...report, interast_rate_jasa: 0 });
    await open(IMPORTED);
    await showTab('할부', 'installment');
    await press('button', '할부 견적 계산하기');
    await screen.findByText('-4,800,000원');
    // Five tabs are just the buy types: the offers have no tabs of their own when the rate of the
    // brand's finance company is 0.
    expect([tabs(), lenders()]).toEqual([5, ['BMW 파이낸셜', 'KB캐피탈']]);
  });

  test('for a rent hide fewer companies, and the price breakdown has the payment of the first offer', async () => {
    await open(DOMESTIC);
    // For a rent the report is nested in `data`, unlike the reply for instalments.
    answer({ data: report });
    await showTab('렌트', 'rent');
    await press('radio', '만 21-25세');
    await press('button', '렌트 견적 계산하기');
    // The first two offers are hidden for a rent, so the first visible one pays 103. It appears
    // once in the list and once in the price breakdown.
    expect(await screen.findAllByText('103원')).toHaveLength(2);
    screen.getByText('+납입금에 포함');
    expect(lenders()).toEqual(['삼성카드 다이렉트 오토 할부', 'BMW 파이낸셜', 'KB캐피탈']);
    expect(screen.queryByText('금리')).toBeNull();
    // The request carries the lower end of the selected age range.
    expect(sent('/calculator').at(-1)?.body).toMatchObject({ age: 21 });
  });

  test('show "-" for unknown amounts', async () => {
    answer({ monthly_pay: 500_000, base_price: null, option_price: null });
    await open(IMPORTED);
    await screen.findByText('견적 계산 결과');
    expect(screen.queryByText(/undefined|NaN|null/)).toBeNull();
    await showTab('할부', 'installment');
    await press('button', '할부 견적 계산하기');
    await screen.findByText('견적 계산 결과');
    // The list price, the price of the options, and the sum.
    expect(screen.getAllByText('-')).toHaveLength(3);
    expect(screen.queryByText(/undefined|NaN|null|^\+0원/)).toBeNull();
  });
});

describe('auto-cashback', () => {
  const CASH_BENEFITS = 'v7.2/consult/cashback/prepayed';
  // The price is passed on in units of 10,000 won: 36,930,000 becomes 3693.
  const application = { brand: '현대', model: '그랜저', price: 3693 };

  test('members can apply for it on the instalment tab after they have calculated the benefits', async () => {
    const popup = jest.spyOn(Popup, 'show');
    await open(DOMESTIC);
    await showTab('할부', 'installment');
    expect(screen.queryByText(APPLY)).toBeNull();
    await press('button', '할부 혜택 계산하기');
    await screen.findByText('혜택 계산 결과');
    expect(sent('cashback/installment')[0]?.url.search).toBe('?price=36930000&month=48&prepayed_rate=0.3');
    expect(dataOf('estimate_complete').at(-1)).toMatchObject({
      payType: '카드할부',
      autocashback: 'Y',
      deposit: 30,
    });
    expect(screen.queryByText(CONSULT)).toBeNull();

    await press('button', APPLY);
    // Calls the handler of the popup's button directly. Nobody is signed in, so the login opens
    // first and receives the application as its params.
    act(() => void popup.mock.lastCall![0].rightButtonPressed!());
    const params = { routeName: 'auto-cashback', from: 'estimate_button', ...application, method: 1 };
    expect(topRoute()).toEqual(['Auth', { screen: 'EmailLogin', params }]);
  });

  test('members can apply for it on the cash tab', async () => {
    // A signed-in member skips the popup and the login, and goes straight to the application.
    // `method` is 2 for cash and 1 for instalments.
    signInAs(1);
    await open(DOMESTIC);
    await showTab('일시불', 'cash');
    await screen.findByText('627,810 원');
    expect(dataOf('estimate_complete').at(-1)).toMatchObject({ action: '견적계산 완료' });
    expect(screen.queryByText(CONSULT)).toBeNull();
    await press('button', APPLY);
    expect(topRoute()).toEqual(['AutoCashbackConsulting', { from: 'estimate', ...application, method: 2 }]);
  });

  test('nobody can apply after closing time, even if a later status request fails', async () => {
    const toast = jest.spyOn(Toast, 'show');
    overrides.push(
      createRoute('main', 'GET', 'v7.2/consult/cashback/status', () => answerWithData({ status: 'N' })),
    );
    await open(DOMESTIC);
    await showTab('일시불', 'cash');
    // The status arrives at an unknown moment, and a press before that shows no toast. So the
    // press is repeated until the message appears.
    await waitFor(() => {
      fireEvent.press(screen.getByText(APPLY));
      expect(toast).toHaveBeenCalledWith('금일 상담이 마감되었습니다.');
    });

    overrides.splice(
      0,
      1,
      createRoute('main', 'GET', 'v7.2/consult/cashback/status', () => refuse(500, 'down')),
    );
    const asked = sent('cashback/status').length;
    await press('checkbox', /선루프/);
    await settled();
    expect(sent('cashback/status')).toHaveLength(asked + 1);
    // Forgets the earlier toasts. Otherwise the last expectation would pass without a new one.
    toast.mockClear();
    await press('button', APPLY);
    expect(toast).toHaveBeenCalledWith('금일 상담이 마감되었습니다.');
  });

  test('the benefits of the previous car disappear, even if those of the new car cannot be loaded', async () => {
    await open(DOMESTIC);
    await waitFor(() => expect(state().cashBenefitList).toHaveLength(5));
    screen.unmount();
    // Drops the requests of the first car, so that the check of the prices below sees those of the
    // second car.
    service.current.requests.length = 0;
    overrides.push(createRoute('main', 'GET', CASH_BENEFITS, () => refuse(500, 'down')));
    await open(1223);
    await waitFor(() => expect(sent('prepayed')).not.toEqual([]));
    expect(sent('prepayed').map(({ query }) => query.get('price'))).not.toContain('36930000');
    expect(state().cashBenefitList).toEqual([]);
  });

  test('a late reply for the previous car is not shown for the new car', async () => {
    const get = jest.spyOn(apiClient, 'get');
    let release = (): void => undefined;
    // The executor runs at once, so `release` is the real resolver before any request can wait for
    // it.
    const held = new Promise<void>((resolve) => (release = resolve));
    const prices: unknown[] = [];
    overrides.push(
      createRoute('main', 'GET', 'v7.2/consult/cashback/installment', async ({ query }) => {
        // `push` returns the new length, so the first request is the one that gets 1. It is held
        // back and later answers 111, while the second answers 222 immediately.
        const isFirst = prices.push(query.get('price')) === 1;
        if (isFirst) await held;
        return answerWithData({ card_company: [{ image_url: 'card', total_benefit: isFirst ? 111 : 222 }] });
      }),
    );
    const ask = async () => {
      await showTab('할부', 'installment');
      await press('button', '할부 혜택 계산하기');
    };
    await open(DOMESTIC);
    await ask();
    await waitFor(() => expect(prices).toHaveLength(1));
    screen.unmount();
    await open(1223);
    await ask();
    await screen.findByText('222 원');
    release();
    // Waits for the GET requests that were made, including the one just released. Without this,
    // the check could run before the late reply arrives and would prove nothing.
    await act(() => Promise.allSettled(get.mock.results.map(({ value }) => value)));
    await settled();
    screen.getByText('222 원');
  });

  test('a late reply for an outdated total price is not stored', async () => {
    const get = jest.spyOn(apiClient, 'get');
    let release = (): void => undefined;
    const held = new Promise<void>((resolve) => (release = resolve));
    overrides.push(
      createRoute('main', 'GET', CASH_BENEFITS, async ({ query }) => {
        if (query.get('price') === '36930000') await held;
        // The reply repeats the requested price, so the stored list shows which request it came
        // from. The one for 36,930,000 is held until the one for 37,420,000 is stored.
        return answerWithData({ card_company: [{ image_url: query.get('price') }] });
      }),
    );
    await open(DOMESTIC);
    await press('checkbox', /18인치/);
    await waitFor(() => expect(state().cashBenefitList).toHaveLength(1));
    release();
    await act(() => Promise.allSettled(get.mock.results.map(({ value }) => value)));
    expect(state().cashBenefitList).toEqual([{ image_url: '37420000' }]);
  });
});
