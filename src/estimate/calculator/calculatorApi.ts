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

/** Query options for an estimate: it must not change while the user reads it, and a failure must be visible at once. */
export const neverRefetched = { staleTime: Infinity, gcTime: 0, retry: false };

export const requestCalculatorCarInfo = (body: Pick<BuyRequestPrepare, 'id_cargrade'>) =>
  calculatorClient.post<Partial<CalculatorCarInfo> | null>('calculator-car-info', body);

export type RegisterTax = { register_tax?: number };

/** Returns the tax for registering the car, in won. Returns 0 if the server can't calculate it. */
async function requestRegisterTax(body: RegisterTaxRequest): Promise<number> {
  const { data: reply } = await apiClient.post<MainApiEnvelope<RegisterTax> | null>(
    `${V7}/${CAR_REGISTER_TAX}`,
    body,
  );
  return (reply?.message === 'OK' && reply.data?.register_tax) || 0;
}

type CalculatorExtras = {
  /** For analytics. */
  carData?: CalculatorCarBasicInfo;
  /** The advance in percent, for analytics. */
  prepaidPercent?: number;
  /** For a request without `car_options`: the IDs of the selected options, joined with ",", to calculate the tax. */
  taxedOptionIds?: string;
};

/** False if the reply is malformed. For an instalment without any price, the screen would show a car for 0 won. */
function isValidEstimate(body: CalculatorReply | null, buyType: number): boolean {
  if (!body || typeof body !== 'object') return false;
  const isInstallment =
    buyType === BUY_TYPES_PARAMS.ADINSTALLMENT || buyType === BUY_TYPES_PARAMS.INSTALLMENT;
  return !isInstallment || typeof (body.monthly_pay ?? body.base_price) === 'number';
}

/**
 * Asks the server what a car costs with the chosen way of payment, adds the tax for registering the car, and reports
 * the estimate to analytics.
 */
export async function requestCalculator(
  request: CalculatorRequest,
  { carData, prepaidPercent, taxedOptionIds }: CalculatorExtras = {},
) {
  const { from, buy_type, duration, prepaid, age, id_cargrade } = request;
  const reply = await calculatorClient.post<CalculatorReply>('calculator', request);
  if (!isValidEstimate(reply.data, buy_type)) throw new Error('The reply is no estimate.');

  // The tax depends on the selected options. A request for a cash estimate doesn't contain them, so its caller passes
  // them as `taxedOptionIds`.
  const optionIds = request.car_options ?? taxedOptionIds;
  const taxedCar = { id_cargrade, id_cargrade_option_arr: optionIds ? optionIds.split(',') : [] };
  // If the tax can't be loaded, the user still gets the estimate.
  const registerTax = await requestRegisterTax(taxedCar).catch(() => 0);
  estimateEndEvent({
    from,
    buy_type,
    autocashback: 'N',
    deposit: prepaidPercent || prepaid,
    duration,
    age,
    carGradeId: id_cargrade,
    model: carData?.model,
    brand: carData?.brand,
  });
  reply.data.register_tax = registerTax;
  return reply;
}
