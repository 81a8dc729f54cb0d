import { useMutation } from '@tanstack/react-query';
import axios from 'axios';

import type { NewApiEnvelope } from '@/core/api/http';
import { nowOrNever, queryClient } from '@/core/api/query';

import { changePointToProduct, fetchPointList } from '../pointApi';
import { readBalance } from '../pointQueries';
import type { PointHistoryItem, StoreProduct } from '../types';

type Account = { balance: number; rows: PointHistoryItem[] };

/** A purchase without a reply, and the account before it. The server may have booked it all the same. */
type OpenPurchase = { product: StoreProduct; before: Account };

/** In the query cache, which outlives the screen and is emptied when the member changes. */
const OPEN_PURCHASE = ['openPurchase'];

const NOT_BOUGHT = '구매가 완료되지 않았습니다. 다시 시도해 주세요.';
const NOT_KNOWN = '구매 결과를 확인하지 못했습니다. 다시 시도해 주세요.';

type Outcome = { bought?: StoreProduct; failure?: string };

async function readAccount(): Promise<Account> {
  const [balance, { result }] = await Promise.all([readBalance(), fetchPointList({})]);
  return { balance, rows: result.items };
}

/** The rows on top of those that were there before. They have no ids. */
function findNewRows(before: Account, now: Account): PointHistoryItem[] {
  const [known, rows] = [before, now].map((account) => account.rows.map((row) => JSON.stringify(row)));
  let count = 0;
  while (rows!.slice(count).some((row, index) => row !== known![index])) count += 1;
  return now.rows.slice(0, count);
}

/** Points may come or go elsewhere in the same moment, so the price alone doesn't tell. */
function isBooked({ product, before }: OpenPurchase, now: Account): boolean {
  const rows = findNewRows(before, now);
  const isNamed = rows.some(({ title, description }) => [title, description].includes(product.productName));
  return isNamed || (rows.length > 0 && before.balance - now.balance === product.productPrice);
}

const refusalOf = (failure: unknown) =>
  axios.isAxiosError<NewApiEnvelope | null>(failure) ? failure.response?.data?.error?.message : undefined;

function close({ product }: OpenPurchase): Outcome {
  queryClient.removeQueries({ queryKey: OPEN_PURCHASE });
  return { bought: product };
}

/**
 * Buys a product once. After a failure the member's account tells whether it was booked. A server that is only late
 * may book it even after that, so the next purchase begins with the same question.
 */
export async function buyOnce(product: StoreProduct): Promise<Outcome> {
  let open = queryClient.getQueryData<OpenPurchase>(OPEN_PURCHASE);
  try {
    const before = await readAccount();
    if (open && isBooked(open, before)) return close(open);
    open = queryClient.setQueryData<OpenPurchase>(OPEN_PURCHASE, { product, before })!;
    const refusal = await changePointToProduct(product.id).then(() => null, refusalOf);
    if (refusal === null || isBooked(open, await readAccount())) return close(open);
    return { failure: refusal || NOT_BOUGHT };
  } catch {
    return { failure: open ? NOT_KNOWN : NOT_BOUGHT };
  }
}

export const usePointChange = () => useMutation({ mutationFn: buyOnce, ...nowOrNever });
