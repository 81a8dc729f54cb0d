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
  isOpen: boolean;
  isLoading: boolean;
  /** Loads the benefits again. Only defined if they could not be loaded. */
  retry?: () => void;
};

/**
 * Returns true if users can apply for the cashback today. Asks the server again whenever the total price changes.
 * During this request, and if it fails, returns the last answer.
 */
function useIsCashbackOpen(totalPrice: number, enabled: boolean): boolean {
  const [lastAnswer, setLastAnswer] = useState(true);
  const { data: isOpen = lastAnswer } = useQuery({
    queryKey: ['cashback-status', totalPrice],
    queryFn: async () => readCashbackOpenStatus(await requestAutoCashbackOpenStatus()),
    enabled,
    ...sameForEveryone,
    ...neverRefetched,
  });
  if (isOpen !== lastAnswer) setLastAnswer(isOpen);
  return isOpen;
}

/**
 * Loads the cashback benefits for a domestic car that is paid in cash, and puts them into the store. When the total
 * price changes, the list is empty until the new benefits have loaded.
 */
export function useLoadCashBenefits(car: CalculatorCarBasicInfo | undefined): CashbackState {
  const dispatch = useAppDispatch();
  const isImported = useCalculatorState((calculator) => calculator.isImported);
  // Until `EstimateCarHeader` has written this car into the store, the store has the price of the previous car.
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
  // While another calculator covers this one, the store has the other calculator's state. Don't change that.
  const isFocused = useIsScreenFocused();
  useEffect(() => {
    if (isFocused) dispatch(handleCashBenefitListAction(data ?? []));
  }, [dispatch, data, isFocused]);

  return {
    isOpen: useIsCashbackOpen(totalPrice, !isImported),
    isLoading: isFetching,
    retry: isError && !isFetching ? () => void refetch() : undefined,
  };
}
