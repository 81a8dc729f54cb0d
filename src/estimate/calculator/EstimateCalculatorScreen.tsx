import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useId, useLayoutEffect, useState } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { sameForEveryone } from '@/core/api/query';
import type { From } from '@/core/navigation/routeParams';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';
import { LoadFailure } from '@/ui/layout/LoadFailure';

import { neverRefetched, requestCalculatorCarInfo } from './calculatorApi';
import { CalculatorSkeleton } from './CalculatorSkeleton';
import { useRestoreCalculatorOnFocus } from './calculatorState';
import { CarEstimate } from './CarEstimate';
import { useLoadCashBenefits } from './cashback/useLoadCashBenefits';
import {
  handleCarDurationLoadAction,
  handleCashBenefitListAction,
  initiateSelectedOptionsAction,
} from './estimateCalculatorSlice';
import { hasPrice } from './EstimateCarHeader';
import { UnpricedCar } from './UnpricedCar';

type Props = From & { gradeId: number };

/** Calculates what a car costs by instalment, rent, lease or in cash. A grade is a version of a car model. */
export default function EstimateCalculatorScreen() {
  const { gradeId: gradeIdParam, from } = useRouteParams<'EstimateCalculator'>();
  // A URL contains the ID as a text, but other screens pass it as a number.
  const gradeId = Number(gradeIdParam);
  const wasFocused = useRestoreCalculatorOnFocus(gradeId);
  // Until this screen is focused, the store has the data of another calculator.
  if (!wasFocused) return <CalculatorSkeleton />;
  // If a link opens another car in this screen, the new `key` starts a new calculator.
  return <Calculator key={gradeId} gradeId={gradeId} from={from} />;
}

/** Loads the car, and then shows the calculator for it. */
function Calculator({ gradeId, from }: Props) {
  const dispatch = useAppDispatch();
  const { data, isFetching, refetch } = useFetchCalculatorCarInfo(gradeId);

  const loadTerms = () => dispatch(handleCarDurationLoadAction({ id_cargrade: gradeId }));

  const startVisit = useEffectEvent(() => {
    // Remove the cashback benefits of an earlier car.
    dispatch(handleCashBenefitListAction([]));
    loadTerms();
    sendLogEvent({ braze: 'view_estimate' }, { braze: { from } });
  });
  // The options in the store were selected for an earlier car. Remove them.
  useLayoutEffect(() => void dispatch(initiateSelectedOptionsAction()), [dispatch]);
  useEffect(() => startVisit(), []);
  const cashback = useLoadCashBenefits(data?.car);

  function retry(): void {
    loadTerms();
    void refetch();
  }

  if (data && !hasPrice(data.car)) return <UnpricedCar car={data.car} />;
  if (data) return <CarEstimate {...data} cashback={cashback} loadTerms={loadTerms} />;
  if (isFetching) return <CalculatorSkeleton />;
  return <LoadFailure text="견적을 불러오지 못했습니다." onRetry={retry} />;
}

/** Loads the car and its options, once for each visit: prices must not change while the user reads an estimate. */
function useFetchCalculatorCarInfo(gradeId: number) {
  const { data, isFetching, refetch } = useQuery({
    // `useId` is different for each visit, so that old prices are not read from the cache.
    queryKey: ['calculator-car-info', gradeId, useId()],
    ...sameForEveryone,
    queryFn: async () => {
      const { data: body } = await requestCalculatorCarInfo({ id_cargrade: gradeId });
      const { car_basic_info: car, car_options: options } = body ?? {};
      if (!car?.id_cargrade) throw new Error('The reply holds no car.');
      return { car, options: options ?? [] };
    },
    ...neverRefetched,
  });
  // `EstimateCarHeader` writes the returned car into the store. While another calculator covers this screen, the store
  // belongs to the other calculator. So don't return new data until this screen is focused.
  const isFocused = useIsScreenFocused();
  const [shownData, setShownData] = useState(data);
  if (data !== shownData && isFocused) setShownData(data);
  return { data: shownData, isFetching: isFetching || data !== shownData, refetch };
}
