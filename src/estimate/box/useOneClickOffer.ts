import { useMutation } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { requestCarGradeInfo } from '@/cars/carApi';
import { getCurrentEnv } from '@/core/config/environment';
import { joinTexts } from '@/core/format';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppSelector } from '@/core/state/store';
import { getRemoteValue } from '@/integrations/firebase/firebaseService';

import type { EstimateCarEntry, EstimateRequest, EstimateRequestGroup, OneClickOffer } from './types';
import { useEstimateListParams } from './useEstimateListParams';
import { showBoxError } from './useEstimatePages';

/** The grade to recommend by the grade that was asked for, and the buy types that get the offer. */
type RecommendationMap = Record<number, number | undefined> & { condition?: { buyTypeList?: string[] } };

async function readRecommendationMap(): Promise<RecommendationMap | undefined> {
  const text = getRemoteValue(`${await getCurrentEnv()}_estimate_recommend_car`).asString();
  try {
    return JSON.parse(text);
  } catch {
    return undefined; // The key is not set, as in every browser.
  }
}

type Recommendation = { car: EstimateCarEntry; request: EstimateRequest; cargradeId: number };

async function fetchOffer({ car, request, cargradeId }: Recommendation): Promise<OneClickOffer> {
  const { front_side_image_url, brand, model, year, grade, price, discount_cash } =
    await requestCarGradeInfo(cargradeId);
  return {
    targetCar: { title: joinTexts(car.brand, car.model), id: request.id_cargrade },
    recommendedCar: {
      img: front_side_image_url,
      brand,
      model,
      year,
      grade,
      cargradeId,
      discountRate: (price ? (discount_cash / price) * 100 : 0).toFixed(1),
      discountedPrice: price - discount_cash,
    },
    buyTypeInfo: {
      buyDate: request.buy_date,
      location: request.location,
      buyType: request.buy_type,
      buyTypeName: request.buy_type_name,
      term: request.term,
      deposit: request.deposit,
    },
  };
}

/** Decides at every change of the list whether a member who has just asked for one car is offered another. */
export function useOneClickOffer(groups: EstimateRequestGroup[] | undefined) {
  const { isJustComplete } = useEstimateListParams();
  const isEligible = useIsLoggedIn() && isJustComplete;
  const isWelcome = useAppSelector((state) => state.myPage.isEstimatePopUpOpen);
  const [offer, setOffer] = useState<OneClickOffer>();
  const [isVisible, setVisible] = useState(false);
  const map = useRef<RecommendationMap>({});
  const { mutate, isPending } = useMutation({
    mutationFn: fetchOffer,
    onSuccess: (fetched) => {
      setOffer(fetched);
      setVisible(true);
    },
    onError: showBoxError,
  });

  async function readMap(): Promise<void> {
    if (isEligible) map.current = (await readRecommendationMap()) ?? map.current;
  }

  const consider = useEffectEvent((car: EstimateCarEntry | undefined) => {
    const request = car?.list?.[0];
    if (!request || !isWelcome || !isEligible || isPending) return;
    const cargradeId = map.current[request.id_cargrade];
    if (!cargradeId || !map.current.condition?.buyTypeList?.includes(request.buy_type_name)) return;
    mutate({ car, request, cargradeId });
  });
  useEffect(() => consider(groups?.[0]?.list?.[0]), [groups]);

  return { offer, isShown: isVisible && isWelcome, hide: () => setVisible(false), readMap };
}
