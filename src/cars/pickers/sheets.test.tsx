/*
 * Checks the car sheets from the outside: it opens a sheet with the app's real store, taps rows
 * and buttons by their visible text, and compares the result with expected requests, store
 * contents and analytics events. Requests go to a service in the test run, which answers two grade
 * lists in a special way. The store, the request log, the event list and the `close` mock are
 * shared by the tests, so they are reset before each one. Every tap waits until loading has
 * settled, because the next text to tap may appear only then.
 */
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Provider } from 'react-redux';

import {
  handleCarComparisonDataSetAction,
  handleCarTagDataSetAction,
  handleSelectionListStoreResetAction,
  noSelections,
} from '@/cars/selectionListSlice';
import * as eventLog from '@/core/analytics/eventLog';
import { handleCommunityTopicChangeAction } from '@/posts/editorSlice';
import { store } from '@/shell/store';
import { Toast } from '@/ui/overlays/Toast';
import { answerWithData, createRoute, refuse } from '@service/http';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import { CarSelectSheet } from './CarSelectSheet';
import { CarTagSelectSheet } from './CarTagSelectSheet';
import { getNextTagKey } from './chosenCar';
import { ConsultingCarSelectSheet } from './ConsultingCarSelectSheet';
import { VsCarSelectSheet } from './VsCarSelectSheet';

/**
 * The empty side picture makes the comparison sheet fall back to `front.png`. With a null capacity
 * and no driving system, the only hash tag left is "#SUV ".
 */
const ONLY_FRONT = {
  id_cargrade: 7,
  grade: '옆모습 없음',
  front_image_url: 'front.png',
  front_side_image_url: '',
  body_style: 'SUV',
  capacity: null,
};

/**
 * Grade list 506 is the 2023 Grandeur and always fails, also on a retry. List 540 is the 2023
 * Sorento. Its second group has null instead of grades, but the rows call `grades.map`, so the
 * null must have become a list before it reaches them.
 */
const service = runService({
  overrides: [
    createRoute('main', 'GET', 'v7/car/grade/506', () => refuse(500, '점검 중')),
    createRoute('main', 'GET', 'v7/car/grade/540', () =>
      answerWithData([
        { fuel_type: '경유', engine_size: '2.2', grades: [ONLY_FRONT] },
        { fuel_type: '전기', engine_size: null, grades: null },
      ]),
    ),
  ],
});

/**
 * The selection after two, three and four choices. Events for a single car carry just the brand
 * and model part, so they are compared with `GRANDEUR`.
 */
const GRANDEUR = { brand: '현대', brandId: 36, model: '그랜저', modelId: 104 };
const GRANDEUR_2024 = { ...GRANDEUR, year: 2024, yearId: 505 };
const PREMIUM = { ...GRANDEUR_2024, grade: '2.5 프리미엄', gradeId: 1029 };
/**
 * The fields that `getPriceStateAndRating` adds to a stored car. `status` is the grade's `state`
 * under another name.
 */
const PREMIUM_CARD = { price: 37430000, status: 3, rating: 4.8, discountRate: 1.3 };
const TO_PREMIUM = ['현대', '그랜저', '2024년식', '2.5 프리미엄'];
/**
 * Has just the fields that `getPairEventData` reads. The ID must be that of the grade "롱레인지 에어",
 * because a test below expects that row to be refused.
 */
const EV6 = { brand: '기아', model: 'EV6', gradeId: 1223 };
/**
 * The first three actions come from the picker, the last from the sheet's own handler for a chosen
 * grade.
 */
const STEPS = ['브랜드 선택', '모델 선택', '연식 선택', '등급 선택'];

const close = jest.fn();
let events: [string | undefined, unknown][];

const chosen = () => store.getState().selectionList;
/**
 * `decodeURI` makes "전기" readable but leaves an escaped comma as it is. The expected lists of sale
 * states therefore also require plain commas in the URL.
 */
const asked = () => service.current.requests.map(({ url }) => url.pathname + decodeURI(url.search));
const crumbs = () =>
  within(screen.getByLabelText('선택 단계'))
    .getAllByText(/./)
    .map(({ props }) => props.children as string);

async function tap(...texts: string[]): Promise<void> {
  for (const text of texts) {
    // Tries the label first, because the back and close buttons are found by label and not by
    // text. If several elements match, the query throws, so a text must be unique on the current
    // stage.
    fireEvent.press(screen.queryByLabelText(text) ?? screen.getByText(text));
    await settled();
  }
}

async function open(sheet: ReactElement, ...taps: string[]): Promise<void> {
  render(<Provider store={store}>{sheet}</Provider>);
  await settled();
  await tap(...taps);
}

beforeEach(() => {
  events = [];
  close.mockClear();
  // Empties the log in place, so the brand request of the next sheet is the first entry.
  service.current.requests.length = 0;
  store.dispatch(handleSelectionListStoreResetAction());
  // Topic 0 has no type name, so events have no `type` unless a test changes the topic or the
  // sheet sets its own type.
  store.dispatch(handleCommunityTopicChangeAction(0));
  // Records the name and data as a pair and sends nothing. It must be set up before each test,
  // because `restoreAllMocks` removes it after each one.
  jest.spyOn(eventLog, 'sendLogEvent').mockImplementation((names, options) => {
    events.push([names.airbridge, options?.airbridge]);
  });
});
afterEach(() => jest.restoreAllMocks());

describe('the car picker', () => {
  test.each([
    ['3,4,5,6,7,8,9,10,11', CarSelectSheet],
    ['1,2,3,4,5,6,7,8,9,10,11', CarTagSelectSheet],
    ['2,3,4,10', ConsultingCarSelectSheet],
    ['3,4,5,8,9,10,11', VsCarSelectSheet],
  ])('requests cars in the sale states %s at every stage', async (states, Sheet) => {
    await open(<Sheet handleClose={close} />, '현대', '그랜저', '2024년식');
    // Three taps give four requests, as the brands load when the sheet opens.
    expect(asked()).toEqual(
      ['brand', 'model/36', 'model/year/104', 'grade/505'].map((path) => `/v7/car/${path}?state=${states}`),
    );
  });

  test('goes back without a request, and forgets the earlier choices', async () => {
    // The last tap is on the breadcrumb's current stage, which must change nothing.
    await open(<CarSelectSheet handleClose={close} />, '기아', '쏘렌토', '2024년식', '등급');
    expect(crumbs()).toEqual(['기아', '쏘렌토', '2024', '등급']);
    expect(screen.getByText('디젤 | 2.2')).toBeTruthy();
    expect(screen.queryByText('대기필요')).toBeNull();
    await tap('뒤로');
    expect(screen.getByText('연식을 선택하세요')).toBeTruthy();
    // The years are listed now, so this text is the first part of the breadcrumb and not a brand
    // row.
    await tap('기아');
    expect(crumbs()).toEqual(['브랜드']);
    expect(screen.getByLabelText('뒤로')).toBeDisabled();
    // Four lists were loaded and three choices were logged. The three taps on the breadcrumb and
    // the back button added neither.
    expect([asked().length, events.length]).toEqual([4, 3]);
    await tap(...TO_PREMIUM);
    expect(chosen().carData).toStrictEqual(PREMIUM);
  });

  test('does not show the rows of an earlier list while the next one loads', async () => {
    await open(<CarSelectSheet handleClose={close} />, '기아', '뒤로');
    // Presses directly, because `tap` would wait for the load to end. The check must run while the
    // models of the earlier brand could still show.
    fireEvent.press(screen.getByText('현대'));
    expect(screen.queryByText('쏘렌토')).toBeNull();
    await settled();
    expect(screen.getByText('그랜저')).toBeTruthy();
  });

  test('"전기차" comes first in the breadcrumb of electric cars, and going back from it loads all brands again', async () => {
    await open(<ConsultingCarSelectSheet handleClose={close} />, '전기차');
    expect(screen.getByText('전기차 브랜드를 선택하세요')).toBeTruthy();
    expect(crumbs()).toEqual(['전기차', '브랜드']);
    await tap('기아', 'EV6', '2024년식');
    expect(crumbs()).toEqual(['전기차', '기아', 'EV6', '2024', '등급']);
    expect(screen.getAllByRole('header', { name: '전기' })).not.toEqual([]);
    // The first tap returns to the electric brands at stage 1, the second to stage 0, which closes
    // the electric part.
    await tap('기아', '뒤로');
    expect(screen.getByText('브랜드를 선택하세요')).toBeTruthy();
    await tap('현대');
    const [all, electric] = ['?state=2,3,4,10', '?state=2,3,4,10&option=electric&fuel_type=전기'];
    // Returning to the electric brands sends no request. After the electric part closes, the
    // brands load again, and the last request shows that the electric filter is gone too.
    expect(asked()).toEqual([
      `/v7/car/brand${all}`,
      ...['brand', 'model/2', 'model/year/139', 'grade/544'].map((path) => `/v7/car/${path}${electric}`),
      `/v7/car/brand${all}`,
      `/v7/car/model/36${all}`,
    ]);
  });
});

describe('CarSelectSheet', () => {
  test.each([
    [11, { type: '오너리뷰' }],
    [0, {}],
  ])('sends an event for each tap and for the chosen car, in a post with topic %i', async (topic, type) => {
    store.dispatch(handleCommunityTopicChangeAction(topic));
    await open(<CarSelectSheet handleClose={close} />, ...TO_PREMIUM);
    expect(close).toHaveBeenCalledTimes(1);
    // The strict comparison also rejects a `type` key whose value is undefined, so for topic 0 the
    // key must be absent.
    expect(events).toStrictEqual([
      ...STEPS.map((action) => ['car_select_sheet_click', { from: 'community', ...type, action }]),
      ['car_select_complete', { from: 'community', ...type, ...GRANDEUR, carGradeId: 1029 }],
    ]);
  });

  test('stores nothing and sends no event if it is closed without a choice', async () => {
    await open(<CarSelectSheet handleClose={close} />, '전기차', '닫기');
    expect(close).toHaveBeenCalledTimes(1);
    expect([chosen(), events]).toEqual([noSelections, []]);
  });
});

test('the rows leave out what the server does not know, and a group can have no grades', async () => {
  await open(<CarSelectSheet handleClose={close} />, '기아', '쏘렌토', '2023년식');
  const texts = screen.getAllByText(/디젤|전기|#/).map(({ props }) => props.children);
  // The fuel "경유" is shown as "디젤". The electric group keeps its title, though it has neither an
  // engine size nor rows.
  expect(texts).toEqual(['디젤 | 2.2', '#SUV ', '전기']);
});

test('the retry button requests rows again that could not be loaded', async () => {
  await open(<CarSelectSheet handleClose={close} />, '현대', '그랜저', '2023년식');
  const failed = asked().at(-1);
  await tap('다시 시도하기');
  expect(asked().slice(-2)).toEqual([failed, failed]);
});

describe('CarTagSelectSheet', () => {
  const RANGE = { minPrice: 37430000, maxPrice: 52530000, numOfGrades: 11 };
  const image = expect.stringMatching(/front\.png$/) as string;

  // No keys give max(-1) + 1 = 0. A gap is not filled: key 1 alone gives 2. The last case needs a
  // comparison as numbers, since as text "9" would come after "10".
  test.each([
    [[], 0],
    [[1], 2],
    [[0, 9, 10], 11],
  ])('with tags under the keys %j, the next tag gets the key %i', (keys, next) => {
    expect(getNextTagKey(Object.fromEntries(keys.map((id) => [id, { id }])))).toBe(next);
  });

  test('adds a grade after the other tags', async () => {
    store.dispatch(handleCarTagDataSetAction({ 2: { id: 2 } }));
    await open(<CarTagSelectSheet handleClose={close} />, ...TO_PREMIUM);
    expect(chosen().carTagData).toStrictEqual({
      2: { id: 2 },
      3: { id: 3, ...PREMIUM, ...PREMIUM_CARD, ...RANGE, image },
    });
    expect(events.at(-1)).toEqual([
      'car_select_complete',
      { from: 'community', ...GRANDEUR, carGradeId: 1029 },
    ]);
  });

  test('adds a model year with the picture and the rating of its first grade', async () => {
    await open(<CarTagSelectSheet handleClose={close} />, '현대', '그랜저', '2024년식', '등급선택안함');
    expect(chosen().carTagData).toStrictEqual({
      0: { id: 0, ...GRANDEUR_2024, ...RANGE, isNoGrade: true, image, rating: 4.8 },
    });
    // Choosing the whole year still logs a tap on a grade, because `logChoice` sends it for every
    // choice. The missing grade ID is sent as null.
    expect(events.slice(-2)).toEqual([
      ['car_select_sheet_click', { from: 'community', action: '등급 선택' }],
      ['car_select_complete', { from: 'community', ...GRANDEUR, carGradeId: null }],
    ]);
  });

  test('a model year whose grades failed to load is tagged without a picture', async () => {
    // Loads the grades of 2024 first, then fails on 2023. If the earlier grades stayed in the
    // store, the tag would get a picture from the wrong year.
    await open(
      <CarTagSelectSheet handleClose={close} />,
      '현대',
      '그랜저',
      '2024년식',
      '뒤로',
      '2023년식',
      '등급선택안함',
    );
    expect(chosen().carTagData?.[0]).toMatchObject({ yearId: 506, isNoGrade: true });
    expect(chosen().carTagData?.[0]).not.toHaveProperty('image');
  });
});

describe('ConsultingCarSelectSheet', () => {
  test.each([
    ['home', { type: '견적계산' }],
    ['community', {}],
  ])('opened from %s', async (tabFrom, type) => {
    store.dispatch(handleCommunityTopicChangeAction(42));
    await open(<ConsultingCarSelectSheet tabFrom={tabFrom} handleClose={close} />, ...TO_PREMIUM);
    expect(chosen()).toStrictEqual({ ...noSelections, consultingCarData: PREMIUM });
    // In the final event, `from` is the place where the sheet was opened. It replaces "community",
    // because `logChoice` spreads the extra data last.
    expect(events).toStrictEqual([
      ...STEPS.map((action) => ['car_select_sheet_click', { from: 'community', ...type, action }]),
      ['car_sheet_complete', { from: tabFrom, ...type, ...GRANDEUR }],
    ]);
  });
});

describe('VsCarSelectSheet', () => {
  const pairOf = (type: string, one: typeof EV6, two: typeof EV6) => [
    'car_vs_select_complete',
    {
      ...{ from: 'community', type, change: 'N' },
      ...{ brand_1: one.brand, model_1: one.model, carGradeId_1: one.gradeId },
      ...{ brand_2: two.brand, model_2: two.model, carGradeId_2: two.gradeId },
    },
  ];
  const clicksOf = (place: number) =>
    STEPS.map((step) => [
      'car_vs_select_sheet_click',
      { from: 'community', type: '차량비교', action: `${step}_${place}` },
    ]);

  // The editor logs no taps but still logs the finished pair. An empty object as the other car
  // counts as not chosen, so no pair event follows.
  test.each([
    [
      'the second car',
      { isCarTwo: true },
      { carOne: EV6 },
      [...clicksOf(2), pairOf('차량비교', EV6, PREMIUM)],
    ],
    [
      'the first car in the editor',
      { isCarOne: true, tabFrom: 'community' },
      { carTwo: EV6 },
      [pairOf('구매고민', PREMIUM, EV6)],
    ],
    ['a car without a partner', { isCarOne: true }, { carTwo: {} }, clicksOf(1)],
  ])('picks %s', async (_, props, stored, expected) => {
    store.dispatch(handleCarComparisonDataSetAction(stored));
    await open(<VsCarSelectSheet {...props} handleClose={close} />, ...TO_PREMIUM);
    const car = { ...PREMIUM, ...PREMIUM_CARD, image: expect.stringMatching(/side\.png$/) as string };
    expect(chosen().carComparisonData).toStrictEqual({
      ...stored,
      ['isCarOne' in props ? 'carOne' : 'carTwo']: car,
    });
    expect(events).toEqual(expected);
    expect(close).toHaveBeenCalledTimes(1);
  });

  test.each(['carOne', 'carTwo'])(
    'refuses the grade that is already chosen as %s, and sends no event',
    async (side) => {
      const toast = jest.spyOn(Toast, 'show');
      await open(<VsCarSelectSheet isCarTwo handleClose={close} />, '전기차', '기아', 'EV6', '2024년식');
      // Stores the car while the sheet is already open, so the sheet must notice the change.
      // Picking the second car is refused even if the same grade is already stored as the second
      // car.
      act(() => void store.dispatch(handleCarComparisonDataSetAction({ [side]: EV6 })));
      await tap('롱레인지 에어');
      expect(toast).toHaveBeenCalledWith('이미 선택된 차량입니다.');
      expect(chosen().carComparisonData).toEqual({ [side]: EV6 });
      // The events are for brand, model and year. Opening the electric list logs nothing, and a
      // refused grade returns before its tap is logged.
      expect(events).toHaveLength(3);
      expect(close).not.toHaveBeenCalled();
    },
  );

  test('names the car in the title, shows sale states, and stores the front picture if there is no side picture', async () => {
    await open(<VsCarSelectSheet isCarOne handleClose={close} />, '전기차');
    expect(screen.getByText('전기차 브랜드를 선택하세요')).toBeTruthy();
    // The first tap is on the breadcrumb and leads back to all brands, where the Sorento is then
    // chosen.
    await tap('전기차', '기아', '쏘렌토', '2024년식');
    expect(screen.getByText('첫 번째 차량의 등급을 선택하세요')).toBeTruthy();
    expect(screen.getAllByText('대기필요')).toHaveLength(4);
    expect(screen.queryByText('판매중')).toBeNull();
    await tap('뒤로', '2023년식', '옆모습 없음');
    expect(chosen().carComparisonData?.carOne?.image).toBe('front.png');
  });
});

// Without `tabFrom`, the consulting sheet logs nothing on closing, while the pair sheet still
// sends its general close event. With it, the pair sheet sends two events, the first named after
// the place.
test.each<[string, ReactElement, unknown[]]>([
  ['a nameless consulting sheet', <ConsultingCarSelectSheet key="" handleClose={close} />, []],
  [
    'the consulting sheet of the editor',
    <ConsultingCarSelectSheet key="" tabFrom="community" handleClose={close} />,
    [['home_estimate_click', { action: '차량 선택 팝업 닫기' }]],
  ],
  [
    'the pair sheet of a list',
    <VsCarSelectSheet key="" isCarTwo handleClose={close} />,
    [['car_select_sheet_click', { from: '', type: '차량비교', action: '샐렉시트 닫기' }]],
  ],
  [
    'the pair sheet of the editor',
    <VsCarSelectSheet key="" isCarOne tabFrom="community" handleClose={close} />,
    [
      ['community_vs_car_click', { action: '첫 번째 차량 선택 팝업 닫기' }],
      ['car_select_sheet_click', { from: 'community', type: '구매고민', action: '샐렉시트 닫기' }],
    ],
  ],
])('the close button of %s', async (_, sheet, expected) => {
  await open(sheet, '닫기');
  expect(events).toEqual(expected);
  expect(close).toHaveBeenCalledTimes(1);
});
