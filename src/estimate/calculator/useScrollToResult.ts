import { useRef } from 'react';
import type { LayoutChangeEvent, ScrollViewInstance } from 'react-native';

import { useTimers } from '@/core/useTimers';

import { CALCULATOR_BUY_TYPES, type CalculatorBuyType } from './buyTypeTables';

/** How far the result of each tab is below the top of the tabs. "end" scrolls to the end of the page instead. */
const RESULT_OFFSETS: Record<CalculatorBuyType, number | 'end'> = {
  [CALCULATOR_BUY_TYPES.ADINSTALLMENT]: 'end',
  [CALCULATOR_BUY_TYPES.INSTALLMENT]: 590,
  [CALCULATOR_BUY_TYPES.LEASE]: 474,
  [CALCULATOR_BUY_TYPES.RENT]: 570,
  [CALCULATOR_BUY_TYPES.CASH]: 40,
};

/** How long to wait for the layout of the result, in milliseconds. */
const LAYOUT_DELAY = 100;

/** Scrolls the calculator to the result of a tab. */
export function useScrollToResult() {
  const scrollRef = useRef<ScrollViewInstance>(null);
  const headerHeight = useRef(0);
  const timers = useTimers({ scroll: LAYOUT_DELAY });

  /** Pass this as `onLayout` to the view that contains everything above the tabs. */
  function measureHeader({ nativeEvent }: LayoutChangeEvent): void {
    headerHeight.current = nativeEvent.layout.height;
  }

  /** Waits a moment before it scrolls, because the result has just been rendered and has no layout yet. */
  function scrollToResult(buyType: CalculatorBuyType): void {
    const offset = RESULT_OFFSETS[buyType];
    timers.set('scroll', () => {
      if (offset === 'end') scrollRef.current?.scrollToEnd({ animated: true });
      else scrollRef.current?.scrollTo({ y: headerHeight.current + offset, animated: true });
    });
  }

  return { scrollRef, measureHeader, scrollToResult };
}
