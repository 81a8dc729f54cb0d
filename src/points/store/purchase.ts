import { useState, type RefObject } from 'react';

import { MY_POINT as BALANCE } from '@/core/api/apiPaths';
import type { NewApiEnvelope } from '@/core/api/http';
import { trackBaseline } from '@/core/api/ownRecords';
import { queryClient } from '@/core/api/query';
import { createDeviceMark, PossibleDuplicateError, sendOnce } from '@/core/api/sending';
import { navigate } from '@/core/navigation/navigation';
import { MY_POINT } from '@/core/navigation/routeNames';
import { useMountedRef } from '@/core/useMountedRef';
import { describeFailure } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';
import { useSending } from '@/ui/overlays/useSending';

import { changePointToProduct, fetchPointList } from '../pointApi';
import type { StoreProduct } from '../types';

const NOT_BOUGHT = '구매가 완료되지 않았습니다. 다시 시도해 주세요.';

/** Counts the product's purchases on the first page of the history. Its rows have no IDs, but name the product. */
async function countPurchases({ productName }: StoreProduct): Promise<number> {
  const { items } = (await fetchPointList({})).result;
  return items.filter(({ title, description }) => [title, description].includes(productName)).length;
}

/** How often the member has bought the product already. `prepare` loads the number before a purchase is confirmed. */
export const getPurchaseCounter = (product: StoreProduct) =>
  trackBaseline(`purchases of ${product.id}`, () => countPurchases(product));

/** Buys a product. If the answer is lost, the app counts the purchases again: one more than before is this one. */
export const buyOnce = (product: StoreProduct) =>
  sendOnce({
    request: () => changePointToProduct(product.id).then(() => product),
    baseline: getPurchaseCounter(product),
    findNewer: async (before) => ((await countPurchases(product)) > before ? product : undefined),
    mark: createDeviceMark(`purchase/${product.id}`),
  }).finally(() => void queryClient.invalidateQueries({ queryKey: [BALANCE] }));

export const describeFailedPurchase = (failure: unknown) =>
  describeFailure(failure, ({ data }) => (data as NewApiEnvelope | undefined)?.error?.message || NOT_BOUGHT);

/** For the question whether to buy a product again, if it may have been bought already. */
const PURCHASE = { itemLabel: '구매 내역이', openFound: () => navigate(MY_POINT, { from: 'point_store' }) };

/** Buys products. `failure` says why the last purchase has failed. */
export function usePointChange(
  askedId: RefObject<number | undefined>,
  onBought: (product: StoreProduct) => void,
) {
  const [failure, setFailure] = useState<string>();
  const isMounted = useMountedRef();
  /** False if the user has closed the confirmation, or opened it for another product. A toast then shows the result. */
  const isConfirmationOpen = ({ id }: StoreProduct) => isMounted.current && askedId.current === id;

  async function perform(product: StoreProduct): Promise<void> {
    setFailure(undefined);
    try {
      const bought = await buyOnce(product);
      if (isConfirmationOpen(product)) onBought(bought);
      else Toast.show(`${bought.productName}\n구매 완료!`);
    } catch (thrown) {
      if (thrown instanceof PossibleDuplicateError) throw thrown;
      const text = describeFailedPurchase(thrown);
      if (isConfirmationOpen(product)) setFailure(text);
      else if (text) Toast.show(text);
    }
  }

  const { isSending, send } = useSending(perform, undefined, PURCHASE);
  return { isBuying: isSending, failure, buy: send, clearFailure: () => setFailure(undefined) };
}
