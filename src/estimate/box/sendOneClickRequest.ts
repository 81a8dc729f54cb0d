import axios, { type AxiosResponse } from 'axios';

import { requestUserInfo } from '@/accounts/userApi';
import { trackOwnRecords } from '@/core/api/ownRecords';
import { createRefusalError } from '@/core/api/requestFailure';
import { getReplyData } from '@/core/api/requests';
import { createDeviceMark, sendOnce } from '@/core/api/sending';

import { requestConsultingSubmitV7, requestEstimateList } from './estimateBoxApi';
import type { ConsultingSubmitRequest, EstimateRequest, OneClickOffer } from './types';
import { fetchEstimateCaculatorDurationData } from '../calculator/calculatorClient';

/** Returns the conditions of the earlier request, with the monthly payment for the recommended car. */
async function calculateConditions({
  recommendedCar,
  buyTypeInfo: { buyType, term, deposit },
}: OneClickOffer) {
  const { data } = await fetchEstimateCaculatorDurationData({
    id_cargrade: recommendedCar.cargradeId,
    change_option: [{ pay_type: buyType, duration: term, prepaid_or_deposit: deposit }],
  });
  return { term, deposit, monthly_pay: data.infos?.find((info) => info.pay_type === buyType)?.monthly_pay };
}

type RequestBody = Omit<ConsultingSubmitRequest, 'server'>;

async function createRequestBody(offer: OneClickOffer): Promise<RequestBody> {
  const { buyType, term, deposit, buyDate, location } = offer.buyTypeInfo;
  const { name, id_user } = getReplyData(await requestUserInfo());
  const detail = term || deposit ? await calculateConditions(offer) : undefined;
  return {
    buy_type_list: [{ buy_type: buyType, detail }],
    car_info: { id_cargrade: offer.recommendedCar.cargradeId },
    user_info: { sign: name, buy_date: buyDate, location, user_type: 1, id_user },
    is_sms_needed: false,
  };
}

/** Returns the reply of a request that was refused with the status 401. Throws any other failure again. */
function getReplyIf401(failure: unknown): AxiosResponse {
  if (axios.isAxiosError(failure) && failure.response?.status === 401) return failure.response;
  throw failure;
}

async function submit(body: RequestBody): Promise<true> {
  const reply = await requestConsultingSubmitV7(body).catch(getReplyIf401);
  // A 401 is thrown as a server error (500). The app shows no message after a 401, because the login usually opens. For
  // this service it doesn't.
  if (reply.status !== 200) throw createRefusalError(reply, 500);
  return true;
}

/** Finds newer requests of the member on the server. `sendOnce` needs it when the answer to a request is lost. */
export const ownRequestTracker = trackOwnRecords(
  'estimate requests',
  async (): Promise<EstimateRequest[]> =>
    getReplyData(await requestEstimateList(0)).flatMap(({ list }) => list.flatMap((car) => car.list)),
  ({ id_request }) => id_request,
);

/** Requests a consultation about the recommended car. */
export async function sendOneClickRequest(offer: OneClickOffer): Promise<void> {
  const body = await createRequestBody(offer);
  const { cargradeId } = offer.recommendedCar;
  await sendOnce({
    request: () => submit(body),
    baseline: ownRequestTracker,
    findNewer: async (baseline) => {
      const isForThisCar = ({ id_cargrade }: EstimateRequest) => id_cargrade === cargradeId;
      const newerRequest = await ownRequestTracker.findNewer(baseline, isForThisCar);
      return newerRequest ? true : undefined;
    },
    mark: createDeviceMark(`consultation/${cargradeId}`),
  });
}
