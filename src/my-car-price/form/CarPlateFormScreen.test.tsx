/*
 * Tests the plate form as a user sees it: each test opens the screen with `open`, presses buttons
 * and types, and then checks the route, the messages, the events or the loading overlay. Requests
 * go to the routes of the `myCarPrice` service, which are wrapped so that a test can hold back the
 * answer for a plate. The popups are rendered beside the screen because the identity check, the
 * consents and the errors appear there. The spies are shared by all tests, so `open` must run
 * before anything that a test counts.
 */
import { EventEmitter, once } from 'node:events';

import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { getHost } from '@/core/config/environment';
import { successCertificationAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { PopupView } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import { myCarPrice } from '@service/features/myCarPrice';
import { renderStack, topRoute, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import CarPlateFormScreen from './CarPlateFormScreen';
import * as api from '../myCarPriceApi';

/** The service answers a request about one of these plates only when its promise resolves. */
const holds = new Map<string | null, Promise<unknown>>();
/**
 * An event with the name of a plate releases the answer for that plate.
 */
const releases = new EventEmitter();
/**
 * Call this before the lookup and before the release: `once` only notices events that are emitted
 * after it was called.
 */
const hold = (plate: string) => holds.set(plate, once(releases, plate));

runService({
  overrides: myCarPrice.map((route) => ({
    ...route,
    handle: async (request) => {
      // For a plate without a hold, `get` returns undefined, and the request goes on at once.
      await holds.get(request.query.get('licensePlate'));
      return route.handle(request);
    },
  })),
});
const events = watchEvents();
const toast = jest.spyOn(Toast, 'show');
/**
 * A spy without its own implementation still calls the real method, so the overlay works as usual
 * while its calls are recorded.
 */
const endOverlay = jest.spyOn(LoadingOverlay, 'update');

const PLATE_ERROR = '차량번호 형식에 맞춰 정확히 입력해주세요.';
const COMPANY_ERROR = '(주), 주식회사가 포함된 회사명을 정확히 입력해주세요.';

/**
 * Takes the last button with this name, because a popup is rendered after the screen. The async
 * `act` also lets promises that are already resolved update the screen before the test goes on.
 */
const press = (name: string) =>
  act(async () => fireEvent.press(screen.getAllByRole('button', { name }).at(-1)!));
const typePlate = (text: string) => fireEvent.changeText(screen.getByLabelText('차량번호'), text);
const typeCompany = (text: string) =>
  fireEvent.changeText(screen.getByLabelText('리스 또는 법인 회사명'), text);

/**
 * By default, the user has passed the identity check and the form is empty and in private mode. A
 * `company` switches the mode first, since the input for its name only exists after that.
 */
async function open({ certified_data = '2024-01-01', plate = '', company = '' } = {}): Promise<void> {
  jest.clearAllMocks();
  signInAs(49);
  store.dispatch(successCertificationAction({ certified_data }));
  await renderStack('CarPlateForm', () => (
    <>
      <CarPlateFormScreen />
      <PopupView />
    </>
  ));
  typePlate(plate);
  if (!company) return;
  await press('리스 또는 법인차량이세요?');
  typeCompany(company);
}

/**
 * The first press validates the form and asks for the consents. Only the second one starts the
 * lookup.
 */
async function agree(): Promise<void> {
  await press('시세 조회하기');
  await press('동의하고 시작하기');
}

test('an incomplete form says what is missing, and every press sends an event', async () => {
  await open();
  await press('시세 조회하기');
  typePlate('12가3456');
  // The plate is filled in now, but in company mode the empty name makes the form incomplete
  // again, with another message.
  await press('리스 또는 법인차량이세요?');
  await press('시세 조회하기');

  expect(toast.mock.calls).toEqual([['차량번호를 입력해주세요.'], ['모든 항목을 입력해주세요.']]);
  const submit = ['mycar_price_click', { action: '내 차 시세 조회하기 버튼', screen: '' }];
  const toCompany = ['mycar_leaserent_click', { action: '리스 또는 법인 시세 조회 전환 버튼', screen: '' }];
  expect(events()).toEqual([submit, toCompany, submit]);
});

// The plate "12가" is malformed, yet no error may appear: `submit` returns at the identity check
// before it sets the error flags.
test('the identity check comes before the input is validated', async () => {
  await open({ certified_data: '', plate: '12가' });
  await press('시세 조회하기');
  expect(screen.queryByText(PLATE_ERROR)).toBeNull();
  await press('인증하기');
  expect(topRoute()).toEqual(['Web', { title: '본인인증', url: `${getHost()}/auth/certification` }]);
});

// The plate lacks its last digit, and the name lacks "(주)" or "주식회사".
test('both inputs are validated together, and editing one clears only its error', async () => {
  await open({ plate: '12가345', company: '카브린' });
  await press('시세 조회하기');
  expect(screen.getByText(PLATE_ERROR)).toBeVisible();
  expect(screen.queryByText('시세 확인을 위한 약관 동의')).toBeNull();

  typePlate('12가3456');
  expect(screen.queryByText(PLATE_ERROR)).toBeNull();
  expect(screen.getByText(COMPANY_ERROR)).toBeVisible();
});

// The single character "㈜" becomes "(주)", which the check for the legal form accepts. The space
// after the name is removed as well.
test('a company car opens the result with the name of the company, and with the plate without its space', async () => {
  await open({ plate: '123하 4567', company: '㈜카브린 ' });
  await agree();
  const form = { licensePlate: '123하4567', userName: '(주)카브린', isPrivately: false };
  await waitFor(() => expect(topRoute()).toEqual(['MyCarPrice', { form }]));
  expect(endOverlay.mock.calls).toEqual([[{ status: 'success' }]]);
  expect(events().at(-1)).toEqual([
    'mycar_price_alrt_click',
    { action: '동의하고 시작하기 버튼', screen: '' },
  ]);
});

// The words around the plate must already be gone when the form is submitted, because `submit`
// itself only normalizes characters and removes white space.
test.each([
  ['１２３가 ４５６７', '123가4567'],
  ['차량번호 123가 4567 (본인)', '123가4567'],
])('the plate "%s" is looked up as %s', async (pasted, licensePlate) => {
  const lookUp = jest.spyOn(api, 'fetchMyCarPrice');
  await open({ plate: pasted });
  await agree();
  expect(lookUp.mock.lastCall?.[0]).toBe(licensePlate);
});

// The typed name stays in the state after switching back to private mode, so `submit` has to
// replace it by `null`.
test('the name of a company is not sent with a private car', async () => {
  await open({ plate: '12가3456', company: '카브린' });
  await press('개인 소유 차량이세요?');
  await agree();
  const form = { licensePlate: '12가3456', userName: null, isPrivately: true };
  await waitFor(() => expect(topRoute()).toEqual(['MyCarPrice', { form }]));
});

test.each([
  ['99가9999', '', '차량 조회 불가 안내', /본인 소유의 차량이 맞는지/],
  ['40가4002', '', '시세 조회 불가 안내', /유통 건수가 적어/],
  ['123하4567', '(주)남남', '차량 조회 불가 안내', /회사명과 차량번호를 다시/],
  ['40가4004', '', '정기점검 안내', /오전 6시 이후에/],
  ['40가4000', '', '차량 조회 오류', /본인 차량만 조회할 수 있어요/],
  ['50가5000', '', '에러가 발생했어요.', /확인/],
])(
  'if the server refuses %s %s, a popup with the title "%s" explains why',
  async (plate, company, title, text) => {
    await open({ plate, company });
    await agree();
    await screen.findByText(title);
    expect(screen.getByText(text)).toBeVisible();
    expect(endOverlay.mock.calls).toEqual([[{ status: 'fail' }]]);
    // The typed plate must survive the error, so that the user can correct it. The popup may hide
    // the form behind it, so hidden elements are included.
    expect(screen.getByDisplayValue(plate, { includeHiddenElements: true })).toBeOnTheScreen();
  },
);

// An outdated reply must be ignored whether it is a price or a refusal, and typing another plate
// is enough to make it outdated.
test.each([
  ['price', '12가3456', 'looked up'],
  ['price', '12가3456', 'typed'],
  ['refusal', '40가4002', 'looked up'],
])('the %s of %s does nothing once another car is %s', async (_, plate, step) => {
  const other = '34나5678';
  // Both plates are held, so that the test decides the order of the replies.
  [plate, other].forEach(hold);
  const lookUp = jest.spyOn(api, 'fetchMyCarPrice');
  await open({ plate });
  await agree();
  typePlate(other);
  if (step === 'looked up') await agree();
  releases.emit(plate);
  // Waits until the first lookup has ended. `allSettled` is needed because a refusal rejects the
  // promise, which would otherwise fail the test.
  await act(() => Promise.allSettled([lookUp.mock.results[0]!.value]));
  expect(endOverlay).not.toHaveBeenCalled();
  // In this case, the second lookup starts only now. Its hold has existed since the start of the
  // test, so the release below still reaches it.
  if (step === 'typed') await agree();

  releases.emit(other);
  const form = { licensePlate: other, userName: null, isPrivately: true };
  await waitFor(() => expect(topRoute()).toEqual(['MyCarPrice', { form }]));
});

test('each link opens the text of its consent', async () => {
  await open({ plate: '12가3456' });
  await press('시세 조회하기');
  await press('개인정보 수집 이용 동의');
  expect(screen.getByText('개인정보의 수집·이용 동의')).toBeOnTheScreen();
  await press('닫기');
  await press('개인정보 제 3자 제공 동의');
  expect(screen.getByText('현대캐피탈 주식회사, 주식회사 씨엘엠앤에스')).toBeOnTheScreen();
  // This text belongs to the first consent, so it must be gone when the second one is open.
  expect(screen.queryByText('내 차 시세 조회 서비스 제공')).toBeNull();
});
