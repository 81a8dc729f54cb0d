import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';

import { sameForEveryone } from '@/core/api/query';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useAppDispatch } from '@/core/state/store';

import { askedOnce } from '../calculatorApi';
import { useCalculator } from '../calculatorState';
import { handleCashBenefitListAction, totalPriceOf } from '../estimateCalculatorSlice';
import type { CalculatorCarBasicInfo } from '../types';
import {
  cardCompaniesOf,
  isOpenIn,
  LOWEST_CASHBACK_PRICE,
  requestAutoCashbackCashBenefit,
  requestAutoCashbackOpenStatus,
} from './cashbackApi';

export type CashbackData = {
  /** Applications are taken today. */
  isOpen: boolean;
  isLoading: boolean;
  /** There only when the benefits could not be loaded. */
  loadAgain?: () => void;
};

/** Asked again for every total. Until the answer, and without one, what was known last holds. */
function useIsCashbackOpen(totalPrice: number, enabled: boolean): boolean {
  const [lastKnown, setLastKnown] = useState(true);
  const { data: isOpen = lastKnown } = useQuery({
    queryKey: ['cashback-status', totalPrice],
    queryFn: async () => isOpenIn(await requestAutoCashbackOpenStatus()),
    enabled,
    ...sameForEveryone,
    ...askedOnce,
  });
  if (isOpen !== lastKnown) setLastKnown(isOpen);
  return isOpen;
}

/** Keeps a domestic car's cash benefits in step with its total: those of another total never stand beside it. */
export function useCashbackData(car: CalculatorCarBasicInfo | undefined): CashbackData {
  const dispatch = useAppDispatch();
  const isImported = useCalculator((calculator) => calculator.isImported);
  // Until the car is recorded, the store's total is that of the car before.
  const totalPrice = useCalculator((calculator) =>
    calculator.selectedIdCarGrade === car?.id_cargrade ? totalPriceOf(calculator) : 0,
  );

  const { data, isFetching, isError, refetch } = useQuery({
    queryKey: ['cashback-cash', totalPrice],
    queryFn: async () => cardCompaniesOf(await requestAutoCashbackCashBenefit(totalPrice)),
    enabled: !isImported && totalPrice >= LOWEST_CASHBACK_PRICE,
    ...sameForEveryone,
    ...askedOnce,
  });
  // The list in the store is that of the calculator in front.
  const isInFront = useIsScreenFocused();
  useEffect(() => {
    if (isInFront) dispatch(handleCashBenefitListAction(data ?? []));
  }, [dispatch, data, isInFront]);

  return {
    isOpen: useIsCashbackOpen(totalPrice, !isImported),
    isLoading: isFetching,
    loadAgain: isError && !isFetching ? () => void refetch() : undefined,
  };
}
