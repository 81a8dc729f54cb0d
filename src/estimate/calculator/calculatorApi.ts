import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';
import { CAR_REGISTER_TAX, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';

import { calculatorClient } from './calculatorClient';
import { estimateEndEvent } from './estimateEndEvent';
import type {
  BuyRequestPrepare,
  CalculatorCarBasicInfo,
  CalculatorCarInfo,
  CalculatorReply,
  CalculatorRequest,
  RegisterTaxRequest,
} from './types';

/** For queries whose answer must not change under an estimate. A failure is shown at once, with a retry. */
export const askedOnce = { staleTime: Infinity, gcTime: 0, retry: false };

export const requestCalculatorCarInfo = (body: Pick<BuyRequestPrepare, 'id_cargrade'>) =>
  calculatorClient.post<Partial<CalculatorCarInfo> | null>('calculator-car-info', body);

export type RegisterTax = { register_tax?: number };

async function requestRegisterTax(body: RegisterTaxRequest): Promise<number> {
  const { data: reply } = await apiClient.post<MainApiEnvelope<RegisterTax> | null>(
    `${V7}/${CAR_REGISTER_TAX}`,
    body,
  );
  return (reply?.message === 'OK' && reply.data?.register_tax) || 0;
}

/** `carData` and `prepaidAd`, the advance in percent, are for analytics. `taxedOptions` are the ids of a cash estimate. */
type CalculatorExtras = {
  carData?: CalculatorCarBasicInfo;
  prepaidAd?: number;
  taxedOptions?: string;
};

/** An instalment without any figure would read as a car for 0 won. The other buy types can do without. */
function isEstimate(body: CalculatorReply | null, buyType: number): boolean {
  if (!body || typeof body !== 'object') return false;
  const isInstallment =
    buyType === BUY_TYPES_PARAMS.ADINSTALLMENT || buyType === BUY_TYPES_PARAMS.INSTALLMENT;
  return !isInstallment || typeof (body.monthly_pay ?? body.base_price) === 'number';
}

/** Calculates an estimate, reports it, and adds the register tax to the reply's body. */
export async function requestCalculator(
  request: CalculatorRequest,
  { carData, prepaidAd, taxedOptions }: CalculatorExtras = {},
) {
  const { from, buy_type, duration, prepaid, age, car_options = taxedOptions, id_cargrade } = request;
  const reply = await calculatorClient.post<CalculatorReply>('calculator', request);
  if (!isEstimate(reply.data, buy_type)) throw new Error('The reply is no estimate.');

  const taxed = { id_cargrade, id_cargrade_option_arr: car_options ? car_options.split(',') : [] };
  // An estimate is shown without its tax too.
  const registerTax = await requestRegisterTax(taxed).catch(() => 0);
  estimateEndEvent({
    from,
    buy_type,
    autocashback: 'N',
    deposit: prepaidAd || prepaid,
    duration,
    age,
    carGradeId: id_cargrade,
    model: carData?.model,
    brand: carData?.brand,
  });
  reply.data.register_tax = registerTax;
  return reply;
}
