import { useState, type RefObject } from 'react';

import { MY_POINT as BALANCE } from '@/core/api/apiPaths';
import type { NewApiEnvelope } from '@/core/api/http';
import { createBaselineTracker } from '@/core/api/ownRecords';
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

/**
 * Counts how often the first page of the point history contains the product. The history has no product IDs, so this
 * compares the names.
 */
async function countPurchases({ productName }: StoreProduct): Promise<number> {
  const { items } = (await fetchPointList({})).result;
  return items.filter(({ title, description }) => [title, description].includes(productName)).length;
}

/**
 * Returns the baseline for `sendOnce`: how often the member has bought the product before this purchase. Its `prepare`
 * loads the number while the member still has to confirm.
 */
export const createPurchaseCountTracker = (product: StoreProduct) =>
  createBaselineTracker(`purchases of ${product.id}`, () => countPurchases(product));

/**
 * Buys a product. If the answer is lost, the app counts the purchases again. If there are more than before, the
 * purchase was successful.
 */
export const buyOnce = (product: StoreProduct) =>
  sendOnce({
    request: () => changePointToProduct(product.id).then(() => product),
    baseline: createPurchaseCountTracker(product),
    findNewer: async (countBefore) => {
      const count = await countPurchases(product);
      return count > countBefore ? product : undefined;
    },
    mark: createDeviceMark(`purchase/${product.id}`),
  }).finally(() => void queryClient.invalidateQueries({ queryKey: [BALANCE] }));

export const describeFailedPurchase = (failure: unknown) =>
  describeFailure(failure, ({ data }) => (data as NewApiEnvelope | undefined)?.error?.message || NOT_BOUGHT);

/** Options of the dialog that opens if an earlier purchase may have been successful. It asks whether to buy again. */
const RESEND_DIALOG = {
  itemLabel: '구매 내역이',
  openFound: () => navigate(MY_POINT, { from: 'point_store' }),
};

/**
 * Returns a function that buys a product, and the state of the purchase. `askedId` has the ID of the product for which
 * the confirmation is open. `failure` says why the last purchase has failed.
 */
export function usePointChange(
  askedId: RefObject<number | undefined>,
  onBought: (product: StoreProduct) => void,
) {
  const [failure, setFailure] = useState<string>();
  const isMounted = useMountedRef();
  /** False if the user has closed the confirmation, or has opened it for another product. */
  const isConfirmationOpen = ({ id }: StoreProduct) => isMounted.current && askedId.current === id;

  /** Buys a product. Shows the result in the confirmation or, if the user has closed that, in a toast. */
  async function buyAndShowResult(product: StoreProduct): Promise<void> {
    setFailure(undefined);
    try {
      const bought = await buyOnce(product);
      if (isConfirmationOpen(product)) onBought(bought);
      else Toast.show(`${bought.productName}\n구매 완료!`);
    } catch (thrown) {
      // `useSending` handles this error: it opens the dialog with the `RESEND_DIALOG` options.
      if (thrown instanceof PossibleDuplicateError) throw thrown;
      const text = describeFailedPurchase(thrown);
      if (isConfirmationOpen(product)) setFailure(text);
      else if (text) Toast.show(text);
    }
  }

  const { isSending, send } = useSending(buyAndShowResult, undefined, RESEND_DIALOG);
  return { isBuying: isSending, failure, buy: send, clearFailure: () => setFailure(undefined) };
}
