import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { sameForEveryone } from '@/core/api/query';
import type { RouteParams } from '@/core/navigation/routeParams';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';

import { requestCalculatorCarInfo } from './calculatorApi';
import { CarEstimate } from './CarEstimate';
import { useCashbackData } from './cashback/useCashbackData';
import {
  handleCarDurationLoadAction,
  handleCashBenefitListAction,
  initiateSelectedOptionsAction,
} from './estimateCalculatorSlice';

type Props = RouteParams['EstimateCalculator'];

/** A link or a page may hand an open calculator another grade: then it starts anew. */
export default function EstimateCalculatorScreen() {
  const { gradeId, from } = useRouteParams<'EstimateCalculator'>();
  return <Calculator key={gradeId} gradeId={gradeId} from={from} />;
}

function Calculator({ gradeId, from }: Props) {
  const dispatch = useAppDispatch();
  const { car_basic_info: car, car_options: options } = useFetchCalculatorCarInfo(gradeId) ?? {};

  const open = useEffectEvent(() => {
    dispatch(initiateSelectedOptionsAction());
    dispatch(handleCashBenefitListAction([]));
    dispatch(handleCarDurationLoadAction({ id_cargrade: gradeId }));
    sendLogEvent({ braze: 'view_estimate' }, { braze: { from } });
  });
  useEffect(() => open(), []);
  const cashback = useCashbackData(car);

  if (!car?.id_cargrade) return null;
  return (
    <CarEstimate car={car} options={Array.isArray(options) ? options : []} isCashbackOpen={cashback.isOpen} />
  );
}

/** Asked once for each opening: prices must not change under an estimate, nor come from an earlier visit. */
const useFetchCalculatorCarInfo = (gradeId: Props['gradeId']) =>
  useQuery({
    queryKey: ['calculator-car-info', gradeId],
    ...sameForEveryone,
    queryFn: async () => (await requestCalculatorCarInfo({ id_cargrade: gradeId })).data,
    staleTime: Infinity,
    gcTime: 0,
    retry: false,
  }).data;
