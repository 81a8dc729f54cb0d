import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';

import { sameForEveryone } from '@/core/api/query';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useAppDispatch } from '@/core/state/store';

import { neverRefetched } from '../calculatorApi';
import { useCalculatorState } from '../calculatorState';
import { handleCashBenefitListAction, getTotalPrice } from '../estimateCalculatorSlice';
import type { CalculatorCarBasicInfo } from '../types';
import {
  readBenefits,
  readCashbackOpenStatus,
  MIN_CASHBACK_PRICE,
  requestAutoCashbackCashBenefit,
  requestAutoCashbackOpenStatus,
} from './cashbackApi';

export type CashbackState = {
  /** True if users can apply for the cashback today. */
  acceptsApplications: boolean;
  isLoading: boolean;
  /** Loads the benefits again. Only defined if they could not be loaded. */
  retry?: () => void;
};

/** Returns true if users can apply for the cashback today. Asks the server again whenever the total price changes. */
function useAcceptsCashbackApplications(totalPrice: number, enabled: boolean): boolean {
  // The answer for the previous price. Returned until the next answer arrives, and if the request fails.
  const [lastAnswer, setLastAnswer] = useState(true);
  const { data: acceptsApplications = lastAnswer } = useQuery({
    queryKey: ['cashback-status', totalPrice],
    queryFn: async () => readCashbackOpenStatus(await requestAutoCashbackOpenStatus()),
    enabled,
    ...sameForEveryone,
    ...neverRefetched,
  });
  if (acceptsApplications !== lastAnswer) setLastAnswer(acceptsApplications);
  return acceptsApplications;
}

/** Loads the cashback benefits for a domestic car that is paid in cash, and puts them into the store. */
export function useLoadCashBenefits(car: CalculatorCarBasicInfo | undefined): CashbackState {
  const dispatch = useAppDispatch();
  const isImported = useCalculatorState((calculator) => calculator.isImported);
  // While this car loads, the store still has the previous car. Don't use the previous car's price.
  const totalPrice = useCalculatorState((calculator) =>
    calculator.selectedIdCarGrade === car?.id_cargrade ? getTotalPrice(calculator) : 0,
  );

  const { data, isFetching, isError, refetch } = useQuery({
    queryKey: ['cashback-cash', totalPrice],
    queryFn: async () => readBenefits(await requestAutoCashbackCashBenefit(totalPrice)),
    enabled: !isImported && totalPrice >= MIN_CASHBACK_PRICE,
    ...sameForEveryone,
    ...neverRefetched,
  });
  // While another calculator covers this one, the store belongs to the other calculator.
  const isFocused = useIsScreenFocused();
  useEffect(() => {
    // While the benefits for a new price load, `data` is undefined, and the list is empty.
    if (isFocused) dispatch(handleCashBenefitListAction(data ?? []));
  }, [dispatch, data, isFocused]);

  return {
    acceptsApplications: useAcceptsCashbackApplications(totalPrice, !isImported),
    isLoading: isFetching,
    retry: isError && !isFetching ? () => void refetch() : undefined,
  };
}
