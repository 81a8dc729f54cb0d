import { useRef } from 'react';
import type { LayoutChangeEvent, ScrollViewInstance } from 'react-native';

import { useTimers } from '@/core/useTimers';

import { CALCULATOR_BUY_TYPES, type CalculatorBuyType } from './buyTypeTables';

/** How far below the tabs each result begins. */
const RESULT_OFFSETS: Record<CalculatorBuyType, number | 'end'> = {
  [CALCULATOR_BUY_TYPES.ADINSTALLMENT]: 'end',
  [CALCULATOR_BUY_TYPES.INSTALLMENT]: 590,
  [CALCULATOR_BUY_TYPES.LEASE]: 474,
  [CALCULATOR_BUY_TYPES.RENT]: 570,
  [CALCULATOR_BUY_TYPES.CASH]: 40,
};

/** Time for the result to be laid out. */
const DELAY = 100;

export function useScrollToResult() {
  const scrollRef = useRef<ScrollViewInstance>(null);
  const anchor = useRef(0);
  const timers = useTimers({ scroll: DELAY });

  /** For the view that holds all that stands above the tabs. */
  function measureAnchor({ nativeEvent }: LayoutChangeEvent): void {
    anchor.current = nativeEvent.layout.height;
  }

  function scrollToResult(buyType: CalculatorBuyType): void {
    const offset = RESULT_OFFSETS[buyType];
    timers.set('scroll', () => {
      if (offset === 'end') scrollRef.current?.scrollToEnd({ animated: true });
      else scrollRef.current?.scrollTo({ y: anchor.current + offset, animated: true });
    });
  }

  return { scrollRef, measureAnchor, scrollToResult };
}
