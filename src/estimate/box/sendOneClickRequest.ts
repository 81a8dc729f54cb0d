import axios, { type AxiosResponse } from 'axios';

import { requestUserInfo } from '@/accounts/userApi';
import { createNewRecordDetector } from '@/core/api/ownRecords';
import { createRefusalError } from '@/core/api/requestFailure';
import { getReplyData } from '@/core/api/requests';
import { createDeviceMark, sendOnce } from '@/core/api/sending';

import { requestConsultingSubmitV7, requestEstimateList } from './estimateBoxApi';
import type { ConsultingSubmitRequest, EstimateRequest, OneClickOffer } from './types';
import { fetchEstimateCaculatorDurationData } from '../calculator/calculatorClient';

/** Returns the term and the deposit of the user's earlier request, and the monthly payment for the recommended car. */
async function fetchConditions({ recommendedCar, buyTypeInfo }: OneClickOffer) {
  const { buyType, term, deposit } = buyTypeInfo;
  const { data } = await fetchEstimateCaculatorDurationData({
    id_cargrade: recommendedCar.cargradeId,
    change_option: [{ pay_type: buyType, duration: term, prepaid_or_deposit: deposit }],
  });
  const financing = data.infos?.find((info) => info.pay_type === buyType);
  return { term, deposit, monthly_pay: financing?.monthly_pay };
}

type RequestBody = Omit<ConsultingSubmitRequest, 'server'>;

/** Combines the recommended car with the user's name and the conditions of the user's earlier request. */
async function createRequestBody(offer: OneClickOffer): Promise<RequestBody> {
  const { buyType, term, deposit, buyDate, location } = offer.buyTypeInfo;
  const { name, id_user } = getReplyData(await requestUserInfo());
  const detail = term || deposit ? await fetchConditions(offer) : undefined;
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

/** Sends the request for a consultation. Returns true, because `sendOnce` needs a result. */
async function submit(body: RequestBody): Promise<true> {
  const reply = await requestConsultingSubmitV7(body).catch(getReplyIf401);
  // Throw a 401 as a server error (500), so that the user sees an error message. The app shows none for a 401, because
  // it usually opens the login instead. But this service doesn't open the login.
  if (reply.status !== 200) throw createRefusalError(reply, 500);
  return true;
}

/** Finds the member's new requests on the server. `sendOnce` needs this if the answer to a request is lost. */
export const ownRequestTracker = createNewRecordDetector(
  'estimate requests',
  async (): Promise<EstimateRequest[]> =>
    getReplyData(await requestEstimateList(0)).flatMap(({ list }) => list.flatMap((car) => car.list)),
  ({ id_request }) => id_request,
);

/**
 * Requests a consultation about the recommended car. If the answer is lost, `sendOnce` looks on the server for a new
 * request about this car, so that the user doesn't send a second one.
 */
export async function sendOneClickRequest(offer: OneClickOffer): Promise<void> {
  const body = await createRequestBody(offer);
  const { cargradeId } = offer.recommendedCar;
  await sendOnce({
    request: () => submit(body),
    baseline: ownRequestTracker,
    findNewer: async (baseline) => {
      const isForThisCar = ({ id_cargrade }: EstimateRequest) => id_cargrade === cargradeId;
      const newerRequest = await ownRequestTracker.findNewer(baseline, isForThisCar);
      return newerRequest ? true : undefined; // True is what `submit` returns for a request that was sent.
    },
    mark: createDeviceMark(`consultation/${cargradeId}`),
  });
}
