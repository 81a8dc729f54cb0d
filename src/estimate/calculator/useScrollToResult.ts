import { useRef } from 'react';
import type { LayoutChangeEvent, ScrollView } from 'react-native';

import { BUY_TYPES } from '@/core/config/constants';
import { useTimers } from '@/core/useTimers';

import type { CalculatorBuyType } from './types';

/** How far below the tabs each result begins. That of the card instalment ends the screen. */
const RESULT_OFFSETS: Partial<Record<CalculatorBuyType, number>> = {
  [BUY_TYPES.INSTALLMENT]: 590,
  [BUY_TYPES.LEASE]: 474,
  [BUY_TYPES.RENT]: 570,
  [BUY_TYPES.CASH]: 40,
};

/** Time for the result to be laid out. */
const DELAY = 100;

export function useScrollToResult() {
  const scrollRef = useRef<ScrollView>(null);
  const anchor = useRef(0);
  const timers = useTimers({ scroll: DELAY });

  /** For the view that holds all that stands above the tabs. */
  function measureAnchor({ nativeEvent }: LayoutChangeEvent): void {
    anchor.current = nativeEvent.layout.height;
  }

  function scrollToResult(buyType: CalculatorBuyType): void {
    const offset = RESULT_OFFSETS[buyType];
    timers.set('scroll', () => {
      if (offset === undefined) scrollRef.current?.scrollToEnd({ animated: true });
      else scrollRef.current?.scrollTo({ y: anchor.current + offset, animated: true });
    });
  }

  return { scrollRef, measureAnchor, scrollToResult };
}
