import { useState } from 'react';

import type { NewApiEnvelope } from '@/core/api/http';
import { sendOnce } from '@/core/api/sending';
import { useIsMounted } from '@/core/useIsMounted';
import { describeFailure } from '@/ui/overlays/tellFailure';
import { Toast } from '@/ui/overlays/Toast';
import { useSending } from '@/ui/overlays/useSending';

import { findNewRows, readNewestRows } from '../historyRows';
import { changePointToProduct } from '../pointApi';
import { readBalance } from '../pointQueries';
import type { PointHistoryItem, StoreProduct } from '../types';

type Account = { balance: number; rows: PointHistoryItem[] };

const NOT_BOUGHT = '구매가 완료되지 않았습니다. 다시 시도해 주세요.';

async function readAccount(): Promise<Account> {
  const [balance, rows] = await Promise.all([readBalance(), readNewestRows()]);
  return { balance, rows };
}

/** Points may come or go elsewhere in the same moment, so the price alone doesn't tell. */
function isBooked({ productName, productPrice }: StoreProduct, before: Account, now: Account) {
  const rows = findNewRows(before.rows, now.rows);
  const isNamed = rows.some(({ title, description }) => [title, description].includes(productName));
  return isNamed || (rows.length > 0 && before.balance - now.balance === productPrice);
}

export const buyOnce = (product: StoreProduct) =>
  sendOnce({
    thing: `purchase of product ${product.id}`,
    body: null,
    readBefore: readAccount,
    request: async () => {
      await changePointToProduct(product.id);
      return product;
    },
    find: async (_, before) => (isBooked(product, before, await readAccount()) ? product : undefined),
    isPaid: true,
  });

export const describeNotBought = (failure: unknown) =>
  describeFailure(failure, ({ data }) => (data as NewApiEnvelope | undefined)?.error?.message || NOT_BOUGHT);

/** Buys a product, and keeps why the last try bought nothing. */
export function usePointChange(onBought: (product: StoreProduct) => void) {
  const [failure, setFailure] = useState<string>();
  // A link may lead away for good. Then a notice tells the end.
  const isOpen = useIsMounted();

  const { isSending, send } = useSending(async (product: StoreProduct) => {
    setFailure(undefined);
    try {
      const bought = await buyOnce(product);
      if (isOpen.current) onBought(bought);
      else Toast.show(`${bought.productName}\n구매 완료!`);
    } catch (thrown) {
      const text = describeNotBought(thrown);
      if (isOpen.current) setFailure(text);
      else if (text) Toast.show(text);
    }
  });
  return { isBuying: isSending, failure, buy: send, forgetFailure: () => setFailure(undefined) };
}
