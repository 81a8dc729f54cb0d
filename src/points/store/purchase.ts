import { useState, type RefObject } from 'react';

import { MY_POINT as BALANCE } from '@/core/api/apiPaths';
import type { NewApiEnvelope } from '@/core/api/http';
import { createBaselineCache } from '@/core/api/ownRecords';
import { queryClient } from '@/core/api/query';
import { createDeviceMark, PossibleDuplicateError, sendOnce, UnknownOutcomeError } from '@/core/api/sending';
import { navigate } from '@/core/navigation/navigation';
import { MY_POINT } from '@/core/navigation/routeNames';
import { useMountedRef } from '@/core/useMountedRef';
import type { ResendDialogOptions } from '@/ui/overlays/askToSendAgain';
import { describeFailure } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';
import { useSending } from '@/ui/overlays/useSending';

import { changePointToProduct, fetchPointList } from '../pointApi';
import type { StoreProduct } from '../types';

const NOT_BOUGHT = '구매가 완료되지 않았습니다. 다시 시도해 주세요.';
const MAYBE_BOUGHT = '구매가 완료되었는지 확인하지 못했습니다.\n포인트 내역을 먼저 확인해 주세요.';

/** Counts the recent purchases of a product: how often the first page of the point history contains its name. */
async function countPurchases({ productName }: StoreProduct): Promise<number> {
  const { items } = (await fetchPointList({})).result;
  const purchases = items.filter(({ title, description }) => [title, description].includes(productName));
  return purchases.length;
}

/**
 * Caches how often the member has bought the product before. `buyProductOnce` compares this number with a later one, to
 * find out whether a purchase was successful. Call `prepare` to load the number in advance.
 */
export const createPurchaseCountCache = (product: StoreProduct) =>
  createBaselineCache(`purchases of ${product.id}`, () => countPurchases(product));

/** Buys a product. If the server's answer is lost, finds out whether the purchase was successful. */
export const buyProductOnce = (product: StoreProduct) =>
  sendOnce({
    request: () => changePointToProduct(product.id).then(() => product),
    // The number of purchases before this one.
    baseline: createPurchaseCountCache(product),
    // Runs if the server's answer is lost. A higher number means that the purchase was successful.
    findNewer: async (countBefore) => {
      const count = await countPurchases(product);
      return count > countBefore ? product : undefined;
    },
    // Stored on the device until the outcome is known. As long as it exists, the app asks before it buys the
    // product again.
    mark: createDeviceMark(`purchase/${product.id}`),
  }).finally(() => void queryClient.invalidateQueries({ queryKey: [BALANCE] }));

export const describeFailedPurchase = (failure: unknown) =>
  failure instanceof UnknownOutcomeError
    ? MAYBE_BOUGHT
    : describeFailure(
        failure,
        ({ data }) => (data as NewApiEnvelope | undefined)?.error?.message || NOT_BOUGHT,
      );

/** For the dialog that asks whether to buy again, because an earlier purchase may have been successful. */
const RESEND_DIALOG: ResendDialogOptions<unknown> = {
  item: 'purchase',
  openFound: () => navigate(MY_POINT, { from: 'point_store' }),
};

/**
 * Returns the function `buy` and the state of the purchase. `askedId` is the ID of the product for which the
 * confirmation ("Do you want to buy this?") is open.
 */
export function usePointChange(
  askedId: RefObject<number | undefined>,
  onBought: (product: StoreProduct) => void,
) {
  const [failure, setFailure] = useState<string>();
  const isMounted = useMountedRef();
  /** True if the confirmation for this product is still open. */
  const isConfirmationOpen = ({ id }: StoreProduct) => isMounted.current && askedId.current === id;

  /** Buys a product. Shows the result in a toast if the user has closed the confirmation. */
  async function buyAndShowResult(product: StoreProduct): Promise<void> {
    setFailure(undefined);
    try {
      const bought = await buyProductOnce(product);
      if (isConfirmationOpen(product)) onBought(bought);
      else Toast.show(`${bought.productName}\n구매 완료!`);
    } catch (thrown) {
      // Nothing was sent, because an earlier purchase of this product may have been successful. `useSending` catches
      // this error and asks whether to buy the product again.
      if (thrown instanceof PossibleDuplicateError) throw thrown;
      const text = describeFailedPurchase(thrown);
      if (isConfirmationOpen(product)) setFailure(text);
      else if (text) Toast.show(text);
    }
  }

  const { isSending, send } = useSending(buyAndShowResult, undefined, RESEND_DIALOG);
  return { isBuying: isSending, failure, buy: send, clearFailure: () => setFailure(undefined) };
}
