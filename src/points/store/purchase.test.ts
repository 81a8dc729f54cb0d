import { queryClient } from '@/core/api/query';
import { setAccessTokenAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { UNKNOWN_END } from '@/ui/overlays/tellFailure';
import { points } from '@service/features/points';
import { refuseNewer, type ServiceReply } from '@service/http';
import { book, entriesOf } from '@service/points/ledger';
import { runService } from '@test/service';

import { fetchPointStore } from '../pointApi';
import type { StoreProduct } from '../types';
import { buyOnce, describeNotBought } from './purchase';

const MEMBER = 1;
const COFFEE = 701;
const BOUGHT = '아메리카노';
const NOT_BOUGHT = '구매가 완료되지 않았습니다. 다시 시도해 주세요.';

/** How the server takes the first purchase. `buyIt` books it. Without a reply the answer is lost. */
type Trouble = (buyIt: () => unknown) => ServiceReply | void;

let trouble: Trouble | undefined;
let isDown: boolean;
let buyLater: (() => unknown) | undefined;
const service = runService({
  overrides: points.map((route) => ({
    ...route,
    handle: (request): ServiceReply | Promise<ServiceReply> => {
      if (isDown) return { isCutOff: true };
      if (!trouble || !route.path.endsWith('purchase')) return route.handle(request);
      const reply = trouble(() => route.handle(request));
      trouble = undefined;
      return reply ?? { isCutOff: true };
    },
  })),
});

beforeEach(() => {
  [trouble, isDown, buyLater] = [undefined, false, undefined];
  service.current.memory.clear();
  queryClient.clear();
  store.dispatch(setAccessTokenAction({ accessToken: `kavrin-member-${MEMBER}` }));
});

const entries = () => entriesOf(service.current, MEMBER);
const winPrize = () => void book(service.current, MEMBER, 'roulette', { amount: 300 });
const refuseWithSuccess = (message: string) => ({ ...refuseNewer(500, 50000, message), status: 200 });

/** What the member is told: the name of what was bought, or why nothing was. */
const buy = (product: StoreProduct) => buyOnce(product).then(({ name }) => name, describeNotBought);

test.each<[string, Trouble, told: string]>([
  ['its reply is lost', (buyIt) => void buyIt(), BOUGHT],
  ['it never arrives', () => undefined, UNKNOWN_END],
  ['the server is too late', (buyIt) => void (buyLater = buyIt), UNKNOWN_END],
  ['its reply is lost while a prize comes in', (buyIt) => void [buyIt(), winPrize()], BOUGHT],
  ['it never arrives while a prize comes in', winPrize, UNKNOWN_END],
  ['the account cannot be read either', (buyIt) => void [buyIt(), (isDown = true)], UNKNOWN_END],
  ['it is refused with a status of success', () => refuseWithSuccess('잠시 쉽니다.'), '잠시 쉽니다.'],
  ['an error follows on its booking', (buyIt) => (buyIt(), refuseWithSuccess('')), BOUGHT],
  ['the reply says nothing', () => ({ body: {} }), UNKNOWN_END],
  ['the server fails', () => ({ status: 500 }), NOT_BOUGHT],
])('one product is paid once when %s', async (_, firstTrouble, told) => {
  const coffee = (await fetchPointStore()).find(({ id }) => id === COFFEE)!;
  const before = entries().length;
  trouble = firstTrouble;
  expect(await buy(coffee)).toBe(told);

  buyLater?.();
  isDown = false;
  if (told !== BOUGHT) expect(await buy(coffee)).toBe(BOUGHT);
  expect(
    entries()
      .slice(before)
      .filter(({ productId }) => productId === COFFEE),
  ).toHaveLength(1);
});

test('a refusal says why, and nothing is sent while the account is unknown', async () => {
  const [coffee] = await fetchPointStore();
  book(service.current, MEMBER, 'expire', { amount: -18_000 });
  expect(await buy(coffee!)).toBe('포인트가 부족합니다.');
  isDown = true;
  service.current.requests.length = 0;
  queryClient.clear();
  expect(await buy(coffee!)).toMatch('서버에 연결하지 못했습니다.');
  expect(service.current.requests.filter(({ method }) => method === 'POST')).toEqual([]);
});
