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
import { showEstimateListError } from './useEstimatePages';

/**
 * For each grade that a user may have requested, the ID of the grade to recommend. `condition` has the buy types for
 * which the app makes an offer.
 */
type RecommendationMap = Record<number, number | undefined> & { condition?: { buyTypeList?: string[] } };

/** Reads the recommendations from a remote variable, which can be changed without a new release of the app. */
async function readRecommendationMap(): Promise<RecommendationMap | undefined> {
  const text = getRemoteValue(`${await getCurrentEnv()}_estimate_recommend_car`).asString();
  try {
    return JSON.parse(text);
  } catch {
    return undefined; // The variable is not set. In browsers it never is.
  }
}

type Recommendation = { car: EstimateCarEntry; request: EstimateRequest; cargradeId: number };

/**
 * Returns what to recommend after the user's newest request. Undefined if there is no recommendation for this car or
 * this buy type.
 */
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

/** Fetches the recommended car. `targetCar` is the car that the user has requested a consultation about. */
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

/**
 * Makes the one-click offer to members who have just requested a consultation. Checks this whenever the list of
 * requests has loaded.
 */
export function useOneClickOffer(groups: EstimateRequestGroup[] | undefined) {
  const { isJustComplete } = useEstimateListParams();
  const isEligible = useIsLoggedIn() && isJustComplete;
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
    if (isEligible) recommendations.current = (await readRecommendationMap()) ?? recommendations.current;
  }

  const makeOfferAfterRequest = useEffectEvent((newestCar: EstimateCarEntry | undefined) => {
    const canMakeOffer = isEligible && hasNotDeclined && !isPending;
    const recommendation = findRecommendation(newestCar, recommendations.current);
    if (canMakeOffer && recommendation) fetchAndShowOffer(recommendation);
  });
  useEffect(() => makeOfferAfterRequest(groups?.[0]?.list?.[0]), [groups]);

  return {
    offer,
    isShown: isVisible && hasNotDeclined,
    hide: () => setIsVisible(false),
    loadRecommendations,
  };
}
