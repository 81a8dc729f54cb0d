import {
  CONSULT_CASHBACK_INSTALLMENT,
  CONSULT_CASHBACK_PREPAYED,
  CONSULT_STATUS,
  V7_2,
} from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getReplyData } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';

import type { CashbackStatus, CashBenefitItem, InstallmentBenefitItem } from '../types';

/** The lowest total in won that the server works out benefits for. */
export const LOWEST_CASHBACK_PRICE = 300;

type Benefits<Item> = MainApiEnvelope<{ card_company?: Item[] }> | null;

export const requestAutoCashbackOpenStatus = () =>
  apiClient.get<MainApiEnvelope<CashbackStatus>>(`${V7_2}/${CONSULT_STATUS}`);

/** `prepayedRate` is a fraction: 0.3. */
export const requestAutoCashbackInstallmentBenefit = (price: number, month: number, prepayedRate: number) =>
  apiClient.get<Benefits<InstallmentBenefitItem>>(
    addQueryParams(`${V7_2}/${CONSULT_CASHBACK_INSTALLMENT}`, { price, month, prepayed_rate: prepayedRate }),
  );

export const requestAutoCashbackCashBenefit = (price: number) =>
  apiClient.get<Benefits<CashBenefitItem>>(addQueryParams(`${V7_2}/${CONSULT_CASHBACK_PREPAYED}`, { price }));

export function isOpenIn(reply: Awaited<ReturnType<typeof requestAutoCashbackOpenStatus>>): boolean {
  const { status } = getReplyData(reply);
  if (typeof status !== 'boolean') throw new Error('The reply has no status.');
  return status;
}

export function cardCompaniesOf<Item>({ data: body }: { data: Benefits<Item> }): Item[] {
  const list = body?.data?.card_company;
  if (!Array.isArray(list)) throw new Error('The reply holds no benefits.');
  return list;
}
