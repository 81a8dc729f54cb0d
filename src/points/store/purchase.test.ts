import { queryClient } from '@/core/api/query';
import { PossibleDuplicateError } from '@/core/api/sending';
import { storage } from '@/core/state/storage';
import { points } from '@service/features/points';
import { refuseInNewApi, type ServiceReply } from '@service/http';
import { addLedgerEntry, getLedgerEntries } from '@service/points/ledger';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { signInAs } from '@test/signInAs';

import { fetchPointStore } from '../pointApi';
import type { StoreProduct } from '../types';
import { buyProductOnce, describeFailedPurchase, createPurchaseCountCache } from './purchase';

const MEMBER = 1;
const COFFEE = 701;
const BOUGHT = '아메리카노';
const NOT_BOUGHT = '구매가 완료되지 않았습니다. 다시 시도해 주세요.';
const MAYBE_BOUGHT = '구매가 완료되었는지 확인하지 못했습니다.\n포인트 내역을 먼저 확인해 주세요.';

/**
 * What goes wrong with the first purchase. The function replaces the server's handler, and may call `buyIt` to carry
 * the purchase out. If it returns nothing, the server's answer is lost.
 */
type Trouble = (buyIt: () => unknown) => ServiceReply | void;

let trouble: Trouble | undefined;
let isDown: boolean;
/** Resolves when the server receives a request for the point history. Until then, it does not handle the purchase. */
let reading: Promise<void>;
/** Resolves `reading`. */
let noteReading: () => void;
let buyLater: (() => unknown) | undefined;
const service = runService({
  overrides: points.map((route) => ({
    ...route,
    handle: async (request): Promise<ServiceReply> => {
      if (isDown) return { isCutOff: true };
      if (route.path.endsWith('recently')) noteReading();
      if (!trouble || !route.path.endsWith('purchase')) return route.handle(request);
      await reading;
      const reply = trouble(() => route.handle(request));
      trouble = undefined;
      return reply ?? { isCutOff: true };
    },
  })),
});

beforeEach(() => {
  [trouble, isDown, buyLater, noteReading] = [undefined, false, undefined, () => undefined];
  service.current.memory.clear();
  queryClient.clear();
  void storage.clear();
  signInAs(MEMBER);
});

const entries = () => getLedgerEntries(service.current, MEMBER);
const winPrize = () => void addLedgerEntry(service.current, MEMBER, 'roulette', { amount: 300 });
const buyOther = () => addLedgerEntry(service.current, MEMBER, 'purchase', { amount: -4500, productId: 702 });
const refuseWithSuccess = (message: string) => ({ ...refuseInNewApi(500, 50000, message), status: 200 });

/**
 * Returns the name of the bought product, the text that explains a failure, or "asks: …" if the app wants to ask before
 * it buys again. "asks: true" means that it has found an earlier purchase.
 */
const buy = async (product: StoreProduct) => {
  createPurchaseCountCache(product).prepare();
  await settled();
  reading = new Promise((resolve) => (noteReading = resolve));
  return buyProductOnce(product).then(
    ({ name }) => name,
    async (failure: unknown) => {
      if (!(failure instanceof PossibleDuplicateError)) return describeFailedPurchase(failure);
      await failure.allow();
      return `asks: ${failure.found !== undefined}`;
    },
  );
};

const countCoffees = () => entries().filter(({ productId }) => productId === COFFEE).length;

test.each<[string, Trouble, result: string, nextResult: string]>([
  ['the answer is lost', (buyIt) => void buyIt(), BOUGHT, BOUGHT],
  ['the request never reaches the server', () => undefined, MAYBE_BOUGHT, 'asks: false'],
  [
    'the server carries the purchase out too late',
    (buyIt) => void (buyLater = buyIt),
    MAYBE_BOUGHT,
    'asks: true',
  ],
  [
    'the answer is lost, and the member wins a prize meanwhile',
    (buyIt) => void [buyIt(), winPrize()],
    BOUGHT,
    BOUGHT,
  ],
  [
    'the answer is lost, and the member buys another product meanwhile',
    () => void buyOther(),
    MAYBE_BOUGHT,
    'asks: false',
  ],
  [
    'the answer is lost, and the history cannot be loaded either',
    (buyIt) => void [buyIt(), (isDown = true)],
    MAYBE_BOUGHT,
    'asks: true',
  ],
  ['the server refuses with status 200', () => refuseWithSuccess('잠시 쉽니다.'), '잠시 쉽니다.', BOUGHT],
  [
    'the server reports an error after it has carried the purchase out',
    (buyIt) => (buyIt(), refuseWithSuccess('')),
    BOUGHT,
    BOUGHT,
  ],
  // Here the history never shows the purchase, so only the status can confirm it.
  ['the answer has no body', () => ({ status: 204 }), BOUGHT, BOUGHT],
  ['the server fails', () => ({ status: 500 }), NOT_BOUGHT, BOUGHT],
])('the app asks before it may buy a product twice: %s', async (_, firstTrouble, result, nextResult) => {
  const coffee = (await fetchPointStore()).find(({ id }) => id === COFFEE)!;
  const before = countCoffees();
  trouble = firstTrouble;
  expect(await buy(coffee)).toBe(result);

  buyLater?.();
  isDown = false;
  const bought = countCoffees() - before;
  expect(await buy(coffee)).toBe(nextResult);
  expect(countCoffees() - before).toBe(bought + Number(nextResult === BOUGHT));
  if (nextResult !== BOUGHT) expect(await buy(coffee)).toBe(BOUGHT);
});

test('a refused purchase returns the reason of the server', async () => {
  const [coffee] = await fetchPointStore();
  addLedgerEntry(service.current, MEMBER, 'expire', { amount: -18_000 });
  expect(await buy(coffee!)).toBe('포인트가 부족합니다.');
});
