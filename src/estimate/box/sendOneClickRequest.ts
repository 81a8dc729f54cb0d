import axios, { type AxiosResponse } from 'axios';

import { requestUserInfo } from '@/accounts/userApi';
import { createNewRecordDetector } from '@/core/api/ownRecords';
import { createRefusalError } from '@/core/api/requestFailure';
import { getReplyData } from '@/core/api/requests';
import { createDeviceMark, sendOnce } from '@/core/api/sending';

import { requestConsultingSubmitV7, requestEstimateList } from './estimateBoxApi';
import type { ConsultingSubmitRequest, EstimateRequest, OneClickOffer } from './types';
import { fetchEstimateCaculatorDurationData } from '../calculator/calculatorClient';

/** Returns what the recommended car costs per month, with the term and the deposit of the user's earlier request. */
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

/** Sends the request for a consultation. Returns true if the server has accepted it, and throws otherwise. */
async function submit(body: RequestBody): Promise<true> {
  const reply = await requestConsultingSubmitV7(body).catch(getReplyIf401);
  // The app shows no message for a 401, because the login usually opens. Here it doesn't, so throw a 500 instead.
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

/** Requests a consultation about the recommended car, and makes sure that the user doesn't request it twice. */
export async function sendOneClickRequest(offer: OneClickOffer): Promise<void> {
  const body = await createRequestBody(offer);
  const { cargradeId } = offer.recommendedCar;
  await sendOnce({
    request: () => submit(body),
    // The baseline is the ID of the member's last request before this one.
    baseline: ownRequestTracker,
    // If the answer is lost, a newer request for the same car means that this request has arrived.
    findNewer: async (baseline) => {
      const isForThisCar = ({ id_cargrade }: EstimateRequest) => id_cargrade === cargradeId;
      const newerRequest = await ownRequestTracker.findNewer(baseline, isForThisCar);
      return newerRequest ? true : undefined; // `submit` also returns true.
    },
    // The device remembers that a request was sent, until its outcome is known.
    mark: createDeviceMark(`consultation/${cargradeId}`),
  });
}
