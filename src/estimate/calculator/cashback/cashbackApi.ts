import {
  CONSULT_CASHBACK_INSTALLMENT,
  CONSULT_CASHBACK_PREPAYED,
  CONSULT_STATUS,
  V7_2,
} from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { isYes } from '@/core/api/isYes';
import { getReplyData, requireList } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';
import { isEmpty } from '@/core/utils';

import type { CashbackStatus, CashBenefitItem, InstallmentBenefitItem } from '../types';

/** The lowest total price for which the server calculates benefits, in won. */
export const MIN_CASHBACK_PRICE = 300;

type Benefits<Item> = MainApiEnvelope<{ card_company?: Item[] }> | null;

export const requestAutoCashbackOpenStatus = () =>
  apiClient.get<MainApiEnvelope<CashbackStatus>>(`${V7_2}/${CONSULT_STATUS}`);

/** `prepayedRate` is the advance as a fraction of the price, such as 0.3. */
export const requestAutoCashbackInstallmentBenefit = (price: number, month: number, prepayedRate: number) =>
  apiClient.get<Benefits<InstallmentBenefitItem>>(
    addQueryParams(`${V7_2}/${CONSULT_CASHBACK_INSTALLMENT}`, { price, month, prepayed_rate: prepayedRate }),
  );

export const requestAutoCashbackCashBenefit = (price: number) =>
  apiClient.get<Benefits<CashBenefitItem>>(addQueryParams(`${V7_2}/${CONSULT_CASHBACK_PREPAYED}`, { price }));

/** Returns true if the reply says that users can apply for the auto-cashback today. */
export function readCashbackOpenStatus(
  reply: Awaited<ReturnType<typeof requestAutoCashbackOpenStatus>>,
): boolean {
  const { status } = getReplyData(reply);
  if (isEmpty(status)) throw new Error('The reply has no status.');
  return isYes(status);
}

export const readBenefits = <Item>({ data: body }: { data: Benefits<Item> }): Item[] =>
  requireList(body?.data?.card_company);
