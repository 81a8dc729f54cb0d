import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useId, useLayoutEffect, useState } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { sameForEveryone } from '@/core/api/query';
import type { From } from '@/core/navigation/routeParams';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';
import { LoadFailure } from '@/ui/layout/LoadFailure';

import { askedOnce, requestCalculatorCarInfo } from './calculatorApi';
import { CalculatorSkeleton } from './CalculatorSkeleton';
import { useOwnCalculator } from './calculatorState';
import { CarEstimate } from './CarEstimate';
import { useCashbackData } from './cashback/useLoadCashBenefits';
import {
  handleCarDurationLoadAction,
  handleCashBenefitListAction,
  initiateSelectedOptionsAction,
} from './estimateCalculatorSlice';
import { isPriced } from './EstimateCarHeader';
import { UnpricedCar } from './UnpricedCar';

type Props = From & { gradeId: number };

/** A link or a page may hand an open calculator another grade: then it starts anew. */
export default function EstimateCalculatorScreen() {
  const { gradeId: id, from } = useRouteParams<'EstimateCalculator'>();
  // An address has it as text, and must not open the same car a second time.
  const gradeId = Number(id);
  const hasBegun = useOwnCalculator(gradeId);
  if (!hasBegun) return <CalculatorSkeleton />;
  return <Calculator key={gradeId} gradeId={gradeId} from={from} />;
}

function Calculator({ gradeId, from }: Props) {
  const dispatch = useAppDispatch();
  const { data, isFetching, refetch } = useFetchCalculatorCarInfo(gradeId);

  const loadTerms = () => dispatch(handleCarDurationLoadAction({ id_cargrade: gradeId }));

  const open = useEffectEvent(() => {
    dispatch(handleCashBenefitListAction([]));
    loadTerms();
    sendLogEvent({ braze: 'view_estimate' }, { braze: { from } });
  });
  useLayoutEffect(() => void dispatch(initiateSelectedOptionsAction()), [dispatch]);
  useEffect(() => open(), []);
  const cashback = useCashbackData(data?.car);

  function retry(): void {
    loadTerms();
    void refetch();
  }

  if (data && !isPriced(data.car)) return <UnpricedCar car={data.car} />;
  if (data) return <CarEstimate {...data} {...{ cashback, loadTerms }} />;
  if (isFetching) return <CalculatorSkeleton />;
  return <LoadFailure text="견적을 불러오지 못했습니다." onRetry={retry} />;
}

/** Asked for each opening: prices must not come from an earlier visit, nor change under an estimate. */
function useFetchCalculatorCarInfo(gradeId: number) {
  const { data, isFetching, refetch } = useQuery({
    queryKey: ['calculator-car-info', gradeId, useId()],
    ...sameForEveryone,
    queryFn: async () => {
      const { car_basic_info: car, car_options: options } =
        (await requestCalculatorCarInfo({ id_cargrade: gradeId })).data ?? {};
      if (!car?.id_cargrade) throw new Error('The reply holds no car.');
      return { car, options: Array.isArray(options) ? options : [] };
    },
    ...askedOnce,
  });
  // A covered calculator would put its car under the one in front.
  const isInFront = useIsScreenFocused();
  const [shown, setShown] = useState(data);
  if (data !== shown && isInFront) setShown(data);
  return { data: shown, isFetching: isFetching || data !== shown, refetch };
}
