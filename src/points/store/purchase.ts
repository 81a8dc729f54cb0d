import { useState, type RefObject } from 'react';

import { MY_POINT as BALANCE } from '@/core/api/apiPaths';
import type { NewApiEnvelope } from '@/core/api/http';
import { trackBaseline } from '@/core/api/ownRecords';
import { queryClient } from '@/core/api/query';
import { createDeviceMark, MayHaveArrived, sendOnce } from '@/core/api/sending';
import { navigate } from '@/core/navigation/navigation';
import { MY_POINT } from '@/core/navigation/routeNames';
import { useMountedRef } from '@/core/useMountedRef';
import { describeFailure } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';
import { useSending } from '@/ui/overlays/useSending';

import { changePointToProduct, fetchPointList } from '../pointApi';
import type { StoreProduct } from '../types';

const NOT_BOUGHT = '구매가 완료되지 않았습니다. 다시 시도해 주세요.';

/** The rows of the history have no IDs, but they name what was bought. */
async function countPurchases({ productName }: StoreProduct): Promise<number> {
  const { items } = (await fetchPointList({})).result;
  return items.filter(({ title, description }) => [title, description].includes(productName)).length;
}

/** `prepare` is for the question whether to buy it. */
export const purchasesOf = (product: StoreProduct) =>
  trackBaseline(`purchases of ${product.id}`, () => countPurchases(product));

export const buyOnce = (product: StoreProduct) =>
  sendOnce({
    request: () => changePointToProduct(product.id).then(() => product),
    before: purchasesOf(product),
    findNewer: async (before) => ((await countPurchases(product)) > before ? product : undefined),
    mark: createDeviceMark(`purchase/${product.id}`),
  }).finally(() => void queryClient.invalidateQueries({ queryKey: [BALANCE] }));

export const describeNotBought = (failure: unknown) =>
  describeFailure(failure, ({ data }) => (data as NewApiEnvelope | undefined)?.error?.message || NOT_BOUGHT);

const PURCHASE = { itemLabel: '구매 내역이', openFound: () => navigate(MY_POINT, { from: 'point_store' }) };

/** Buys a product, and keeps why the last try bought nothing. */
export function usePointChange(
  askedId: RefObject<number | undefined>,
  onBought: (product: StoreProduct) => void,
) {
  const [failure, setFailure] = useState<string>();
  // Whoever has closed the sheet or the store, or asks for another product there, is told the end in a notice.
  const isMounted = useMountedRef();
  const isOpen = ({ id }: StoreProduct) => isMounted.current && askedId.current === id;

  async function perform(product: StoreProduct): Promise<void> {
    setFailure(undefined);
    try {
      const bought = await buyOnce(product);
      if (isOpen(product)) onBought(bought);
      else Toast.show(`${bought.productName}\n구매 완료!`);
    } catch (thrown) {
      if (thrown instanceof MayHaveArrived) throw thrown;
      const text = describeNotBought(thrown);
      if (isOpen(product)) setFailure(text);
      else if (text) Toast.show(text);
    }
  }

  const { isSending, send } = useSending(perform, undefined, PURCHASE);
  return { isBuying: isSending, failure, buy: send, forgetFailure: () => setFailure(undefined) };
}
