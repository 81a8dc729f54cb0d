import { useMutation } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { requestCarGradeInfo } from '@/cars/carApi';
import { subtractDiscount } from '@/cars/priceRange';
import { getCurrentEnv } from '@/core/config/environment';
import { joinTexts } from '@/core/format';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppSelector } from '@/core/state/store';
import { isEmpty } from '@/core/utils';
import { getRemoteValue } from '@/integrations/firebase/firebaseService';

import type { EstimateCarEntry, EstimateRequest, EstimateRequestGroup, OneClickOffer } from './types';
import { useEstimateListParams } from './useEstimateListParams';
import { showEstimateListError } from './useEstimatePages';

/**
 * Says which car to recommend after a request. `{ 7: 12 }` recommends the car with the ID 12 after a request about the
 * car with the ID 7. `condition` lists the buy types for which the app recommends a car at all.
 */
type RecommendationMap = Record<number, number | undefined> & { condition?: { buyTypeList?: string[] } };

/** Reads the recommendations. They are a remote variable, so they can change without a new release of the app. */
async function readRecommendationMap(): Promise<RecommendationMap | undefined> {
  const text = getRemoteValue(`${await getCurrentEnv()}_estimate_recommend_car`).asString();
  try {
    return JSON.parse(text);
  } catch {
    return undefined; // The variable is not set. In browsers, it is never set.
  }
}

type Recommendation = { car: EstimateCarEntry; request: EstimateRequest; cargradeId: number };

/** Returns the recommendation for the car and the buy type of the user's newest request, if there is one. */
function findRecommendation(
  newestCar: EstimateCarEntry | undefined,
  recommendations: RecommendationMap,
): Recommendation | undefined {
  const request = newestCar?.list?.[0];
  if (!request) return undefined;
  const cargradeId = recommendations[request.id_cargrade];
  if (!cargradeId) return undefined;
  const isForBuyType = recommendations.condition?.buyTypeList?.includes(request.buy_type_name);
  return isForBuyType ? { car: newestCar, request, cargradeId } : undefined;
}

/** Fetches the recommended car, and combines it with the user's request. */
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
      discountRate:
        price && !isEmpty(discount_cash) ? ((Number(discount_cash) / price) * 100).toFixed(1) : undefined,
      discountedPrice: subtractDiscount(price, discount_cash),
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

/**
 * Recommends another car to a member who has just requested a consultation. Returns the content of the popup (`offer`)
 * and whether the popup is open (`isShown`).
 */
export function useOneClickOffer(groups: EstimateRequestGroup[] | undefined) {
  const { isJustComplete } = useEstimateListParams();
  const isEligible = useIsLoggedIn() && isJustComplete;
  // In spite of its name, `isEstimatePopUpOpen` doesn't say if the popup is open. It is false once the user declines.
  const hasNotDeclined = useAppSelector((state) => state.myPage.isEstimatePopUpOpen);
  const [offer, setOffer] = useState<OneClickOffer>();
  const [isVisible, setIsVisible] = useState(false);
  const recommendations = useRef<RecommendationMap>({});
  const { mutate: fetchAndShowOffer, isPending } = useMutation({
    mutationFn: fetchOffer,
    onSuccess: (fetched) => {
      setOffer(fetched);
      setIsVisible(true);
    },
    onError: showEstimateListError,
  });

  async function loadRecommendations(): Promise<void> {
    if (!isEligible) return;
    const newestMap = await readRecommendationMap();
    recommendations.current = newestMap ?? recommendations.current;
  }

  const makeOfferAfterRequest = useEffectEvent((newestCar: EstimateCarEntry | undefined) => {
    const canMakeOffer = isEligible && hasNotDeclined && !isPending;
    const recommendation = findRecommendation(newestCar, recommendations.current);
    if (canMakeOffer && recommendation) fetchAndShowOffer(recommendation);
  });
  // `groups` is a new array after each load of the list, so this runs after each load. The newest request comes first.
  useEffect(() => makeOfferAfterRequest(groups?.[0]?.list?.[0]), [groups]);

  return {
    offer,
    isShown: isVisible && hasNotDeclined,
    hide: () => setIsVisible(false),
    loadRecommendations,
  };
}
