import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';

import { sameForEveryone } from '@/core/api/query';
import { failureAsValue } from '@/core/api/requestFailure';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { askedOnce } from '../calculatorApi';
import { handleCashBenefitListAction, totalPriceOf } from '../estimateCalculatorSlice';
import type { CalculatorCarBasicInfo } from '../types';
import {
  cardCompaniesOf,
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

/** Keeps a domestic car's cash benefits in step with its total: those of another total never stand beside it. */
export function useCashbackData(car: CalculatorCarBasicInfo | undefined): CashbackData {
  const dispatch = useAppDispatch();
  const [isOpen, setOpen] = useState(true);
  const isImported = useAppSelector((state) => state.estimateCalculator.isImported);
  // Until the car is recorded, the store's total is that of the car before.
  const totalPrice = useAppSelector(({ estimateCalculator: state }) =>
    state.selectedIdCarGrade === car?.id_cargrade ? totalPriceOf(state) : 0,
  );

  const { data, isFetching, isError, refetch } = useQuery({
    queryKey: ['cashback-cash', totalPrice],
    queryFn: async () => cardCompaniesOf(await requestAutoCashbackCashBenefit(totalPrice)),
    enabled: !isImported && totalPrice >= LOWEST_CASHBACK_PRICE,
    ...sameForEveryone,
    ...askedOnce,
  });
  useEffect(() => {
    dispatch(handleCashBenefitListAction(data ?? []));
  }, [dispatch, data]);

  useEffect(() => {
    if (isImported) return undefined;
    let isNewest = true;
    void failureAsValue(requestAutoCashbackOpenStatus()).then((reply) => {
      const status = reply.data?.data?.status;
      if (isNewest && typeof status === 'boolean') setOpen(status);
    });
    return () => {
      isNewest = false;
    };
  }, [isImported, totalPrice]);

  return {
    isOpen,
    isLoading: isFetching,
    loadAgain: isError && !isFetching ? () => void refetch() : undefined,
  };
}
