import { useNavigation, useRoute } from '@react-navigation/native';
import { useEffectEvent, useLayoutEffect, useState } from 'react';

import { ESTIMATE_CALCULATOR } from '@/core/navigation/routeNames';
import {
  claimSharedState,
  getSharedStateOwner,
  isSharedStateOwner,
  useIsSharedStateOwner,
} from '@/core/navigation/sharedStateOwners';
import { getStore, useAppSelector, type RootState } from '@/core/state/store';

import {
  handleCalculatorReturnAction,
  handleCarDurationLoadAction,
  type EstimateCalculatorState,
} from './estimateCalculatorSlice';

// Several calculators can be open above each other, but the store has room for the state of only one: the one that was
// focused last. This file saves the states of the others, and restores them when the user returns.

/** The saved states of the calculators that are covered by another one, by the keys of their routes. */
const coveredCalculators = new Map<string, EstimateCalculatorState>();

/** Returns the state of one of the open calculators. */
export const getCalculatorState = (routeKey: string, state: RootState) =>
  coveredCalculators.get(routeKey) ?? state.estimateCalculator;

/** Like `useAppSelector`, for the state of this screen's calculator, even while another calculator covers it. */
export function useCalculatorState<Part>(select: (calculator: EstimateCalculatorState) => Part): Part {
  const { key } = useRoute();
  return useAppSelector((state) => select(getCalculatorState(key, state)));
}

/** Puts the saved state of a calculator back into the store. A calculator that has just opened has no saved state. */
function restoreCalculator(routeKey: string, gradeId: number): void {
  const { dispatch } = getStore();
  const savedState = coveredCalculators.get(routeKey);
  if (!savedState) return;
  coveredCalculators.delete(routeKey);
  dispatch(handleCalculatorReturnAction(savedState));
  // The other calculator has cancelled this calculator's request for the possible durations. Send it again.
  if (savedState.isSelectedCarDurationLoading) {
    dispatch(handleCarDurationLoadAction({ id_cargrade: gradeId }));
  }
}

/**
 * Whenever this screen is focused, puts the state of its calculator back into the store. Several calculators can be
 * open, but the store has room for only one. Returns false until the screen is focused for the first time.
 */
export function useRestoreCalculatorOnFocus(gradeId: number): boolean {
  const navigation = useNavigation();
  const { key } = useRoute();
  const isInStore = useIsSharedStateOwner(ESTIMATE_CALCULATOR, key);
  const [wasFocused, setWasFocused] = useState(false);
  if (isInStore && !wasFocused) setWasFocused(true);

  const swapCalculatorStates = useEffectEvent(() => {
    const previousKey = getSharedStateOwner(ESTIMATE_CALCULATOR);
    if (previousKey === key) return; // The store already has the state of this calculator.
    // Save the state of the calculator that was focused before.
    if (previousKey) coveredCalculators.set(previousKey, getStore().getState().estimateCalculator);
    claimSharedState(ESTIMATE_CALCULATOR, key);
    restoreCalculator(key, gradeId);
  });

  useLayoutEffect(() => {
    if (navigation.isFocused()) swapCalculatorStates();
    const stopListening = navigation.addListener('focus', () => swapCalculatorStates());
    return () => {
      stopListening();
      coveredCalculators.delete(key);
      // This calculator is closed, so its state is no longer needed. Without an owner, the state in the store is not
      // saved when the next calculator is focused.
      if (isSharedStateOwner(ESTIMATE_CALCULATOR, key)) claimSharedState(ESTIMATE_CALCULATOR, '');
    };
  }, [navigation, key]);

  return wasFocused;
}
