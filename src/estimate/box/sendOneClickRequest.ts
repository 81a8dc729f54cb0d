import { requestUserInfo } from '@/accounts/userApi';
import { dataOf } from '@/core/api/requests';
import { getStore } from '@/core/state/store';
import { Toast } from '@/ui/overlays/Toast';

import { requestConsultingSubmitV7 } from './estimateBoxApi';
import { handleRecommendOneClickLoadAction, handleRecommendOneClickSuccessAction } from './myPageSlice';
import type { ConsultingSubmitRequest, OneClickOffer } from './types';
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
  const { name, id_user } = dataOf(await requestUserInfo());
  const detail = term || deposit ? await priceConditions(offer) : undefined;
  return {
    buy_type_list: [{ buy_type: buyType, detail }],
    car_info: { id_cargrade: offer.recommendedCar.cargradeId },
    user_info: { sign: name, buy_date: buyDate, location, user_type: 1, id_user },
    is_sms_needed: false,
  };
}

async function submit(body: RequestBody): Promise<boolean> {
  const isTaken = await requestConsultingSubmitV7(body).then(
    ({ status }) => status === 200,
    () => false,
  );
  Toast.show(isTaken ? '신청이 완료되었습니다.' : '오류가 발생하였습니다.');
  return isTaken;
}

/** True when the service has taken the request. A call while another is under way sends nothing. */
export async function sendOneClickRequest(offer: OneClickOffer): Promise<boolean> {
  const { dispatch, getState } = getStore();
  if (getState().myPage.isRecommendOneClickLoading) return false;
  dispatch(handleRecommendOneClickLoadAction());
  try {
    return await submit(await prepareRequest(offer));
  } catch {
    return false; // Without the profile or the monthly payment nothing is sent.
  } finally {
    dispatch(handleRecommendOneClickSuccessAction());
  }
}
