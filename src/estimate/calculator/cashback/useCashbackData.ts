import { useEffect, useState } from 'react';

import { failureAsValue } from '@/core/api/requestFailure';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { handleCashBenefitListAction, totalPriceOf } from '../estimateCalculatorSlice';
import type { CalculatorCarBasicInfo } from '../types';
import {
  cardCompaniesOf,
  LOWEST_CASHBACK_PRICE,
  requestAutoCashbackCashBenefit,
  requestAutoCashbackOpenStatus,
} from './cashbackApi';

/** Keeps a domestic car's cash benefits in step with its total, and tells whether applications are taken today. */
export function useCashbackData(car: CalculatorCarBasicInfo | undefined): { isOpen: boolean } {
  const dispatch = useAppDispatch();
  const [isOpen, setOpen] = useState(true);
  const isImported = useAppSelector((state) => state.estimateCalculator.isImported);
  // Until the car is recorded, the store's total is that of the car before.
  const totalPrice = useAppSelector(({ estimateCalculator: state }) =>
    state.selectedIdCarGrade === car?.id_cargrade ? totalPriceOf(state) : 0,
  );

  useEffect(() => {
    if (isImported) return undefined;
    let isNewest = true;
    if (totalPrice >= LOWEST_CASHBACK_PRICE) {
      void failureAsValue(requestAutoCashbackCashBenefit(totalPrice)).then((reply) => {
        if (isNewest && !(reply instanceof Error))
          dispatch(handleCashBenefitListAction(cardCompaniesOf(reply)));
      });
    }
    void failureAsValue(requestAutoCashbackOpenStatus()).then((reply) => {
      const status = reply.data?.data?.status;
      if (isNewest && status !== undefined) setOpen(status);
    });
    return () => {
      isNewest = false;
    };
  }, [dispatch, isImported, totalPrice]);

  return { isOpen };
}
