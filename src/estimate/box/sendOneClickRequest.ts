import axios, { type AxiosResponse } from 'axios';

import { requestUserInfo } from '@/accounts/userApi';
import { trackOwnRecords } from '@/core/api/ownRecords';
import { createRefusalError } from '@/core/api/requestFailure';
import { getReplyData } from '@/core/api/requests';
import { createDeviceMark, sendOnce } from '@/core/api/sending';

import { requestConsultingSubmitV7, requestEstimateList } from './estimateBoxApi';
import type { ConsultingSubmitRequest, EstimateRequest, OneClickOffer } from './types';
import { fetchEstimateCaculatorDurationData } from '../calculator/calculatorClient';

async function priceConditions({ recommendedCar, buyTypeInfo: { buyType, term, deposit } }: OneClickOffer) {
  const { data } = await fetchEstimateCaculatorDurationData({
    id_cargrade: recommendedCar.cargradeId,
    change_option: [{ pay_type: buyType, duration: term, prepaid_or_deposit: deposit }],
  });
  return { term, deposit, monthly_pay: data.infos?.find((info) => info.pay_type === buyType)?.monthly_pay };
}

type RequestBody = Omit<ConsultingSubmitRequest, 'server'>;

async function prepareRequest(offer: OneClickOffer): Promise<RequestBody> {
  const { buyType, term, deposit, buyDate, location } = offer.buyTypeInfo;
  const { name, id_user } = getReplyData(await requestUserInfo());
  const detail = term || deposit ? await priceConditions(offer) : undefined;
  return {
    buy_type_list: [{ buy_type: buyType, detail }],
    car_info: { id_cargrade: offer.recommendedCar.cargradeId },
    user_info: { sign: name, buy_date: buyDate, location, user_type: 1, id_user },
    is_sms_needed: false,
  };
}

/** No login opens after this service's 401, so it is told like an error of the server. */
function replyOf401(failure: unknown): AxiosResponse {
  if (axios.isAxiosError(failure) && failure.response?.status === 401) return failure.response;
  throw failure;
}

async function submit(body: RequestBody): Promise<true> {
  const reply = await requestConsultingSubmitV7(body).catch(replyOf401);
  if (reply.status !== 200) throw createRefusalError(reply, 500);
  return true;
}

export const ownRequestTracker = trackOwnRecords(
  'estimate requests',
  async (): Promise<EstimateRequest[]> =>
    getReplyData(await requestEstimateList(0)).flatMap(({ list }) => list.flatMap((car) => car.list)),
  ({ id_request }) => id_request,
);

/** Asks for a consultation about the recommended car, once. */
export async function sendOneClickRequest(offer: OneClickOffer): Promise<void> {
  const body = await prepareRequest(offer);
  const { cargradeId } = offer.recommendedCar;
  await sendOnce({
    request: () => submit(body),
    before: ownRequestTracker,
    findNewer: async (before) =>
      (await ownRequestTracker.findNewer(before, ({ id_cargrade }) => id_cargrade === cargradeId)) && true,
    mark: createDeviceMark(`consultation/${cargradeId}`),
  });
}
