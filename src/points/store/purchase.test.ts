import { queryClient } from '@/core/api/query';
import { setAccessTokenAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { points } from '@service/features/points';
import type { ServiceReply } from '@service/http';
import { book, entriesOf } from '@service/points/ledger';
import { runService } from '@test/service';

import { fetchPointStore } from '../pointApi';
import { buyOnce } from './purchase';

const MEMBER = 1;
const COFFEE = 701;
const NOT_BOUGHT = '구매가 완료되지 않았습니다. 다시 시도해 주세요.';
const NOT_KNOWN = '구매 결과를 확인하지 못했습니다. 다시 시도해 주세요.';

/** How the server takes the first purchase. `buy` books it. */
type Trouble = (buy: () => unknown) => void;

let trouble: Trouble | undefined;
let isDown: boolean;
let buyLater: (() => unknown) | undefined;
const service = runService({
  overrides: points.map((route) => ({
    ...route,
    handle: (request): ServiceReply | Promise<ServiceReply> => {
      if (isDown) return { isCutOff: true };
      if (!trouble || !route.path.endsWith('purchase')) return route.handle(request);
      trouble(() => route.handle(request));
      trouble = undefined;
      return { isCutOff: true };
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
const winPrize = () => book(service.current, MEMBER, 'roulette', { amount: 300 });

test.each<[string, Trouble, told: string | undefined]>([
  ['its reply is lost', (buy) => buy(), undefined],
  ['it never arrives', () => undefined, NOT_BOUGHT],
  ['the server is too late', (buy) => (buyLater = buy), NOT_BOUGHT],
  ['its reply is lost while a prize comes in', (buy) => [buy(), winPrize()], undefined],
  ['it never arrives while a prize comes in', winPrize, NOT_BOUGHT],
  ['the account cannot be read either', (buy) => [buy(), (isDown = true)], NOT_KNOWN],
])('one product is paid once when %s', async (_, firstTrouble, told) => {
  const coffee = (await fetchPointStore()).find(({ id }) => id === COFFEE)!;
  const before = entries().length;
  trouble = firstTrouble;
  expect(await buyOnce(coffee)).toEqual(told ? { failure: told } : { bought: coffee });

  buyLater?.();
  isDown = false;
  if (told) expect(await buyOnce(coffee)).toEqual({ bought: coffee });
  expect(
    entries()
      .slice(before)
      .filter(({ productId }) => productId === COFFEE),
  ).toHaveLength(1);
});

test('a refusal says why, and nothing is sent while the account is unknown', async () => {
  const [coffee] = await fetchPointStore();
  book(service.current, MEMBER, 'expire', { amount: -18_000 });
  expect(await buyOnce(coffee!)).toEqual({ failure: '포인트가 부족합니다.' });
  isDown = true;
  service.current.requests.length = 0;
  queryClient.clear();
  expect(await buyOnce(coffee!)).toEqual({ failure: NOT_BOUGHT });
  expect(service.current.requests.filter(({ method }) => method === 'POST')).toEqual([]);
});
