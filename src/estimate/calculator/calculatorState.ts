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

// Several calculators can be open above each other, but the store has room for the state of only one: the calculator
// that was focused last. The states of the covered calculators are saved in this file. When the user returns to a
// covered calculator, its state returns to the store.

/** The state of each covered calculator, by the key of its route. */
const coveredCalculators = new Map<string, EstimateCalculatorState>();

/** Returns the state of the calculator with this route key, whether it is focused or covered. */
export const getCalculatorState = (routeKey: string, state: RootState) =>
  coveredCalculators.get(routeKey) ?? state.estimateCalculator;

/** Selects from the state of the calculator on this screen, also while another calculator covers it. */
export function useCalculatorState<Part>(select: (calculator: EstimateCalculatorState) => Part): Part {
  const { key } = useRoute();
  return useAppSelector((state) => select(getCalculatorState(key, state)));
}

/**
 * The store has room for the state of one calculator. Whenever this screen is focused, this hook saves the state of the
 * previous calculator, and puts the state of this screen's calculator back into the store.
 *
 * Returns false until the screen is focused for the first time, because the store has the state of another calculator
 * until then.
 */
export function useRestoreCalculatorOnFocus(gradeId: number): boolean {
  const navigation = useNavigation();
  const { key } = useRoute();
  const isInStore = useIsSharedStateOwner(ESTIMATE_CALCULATOR, key);
  const [wasFocused, setWasFocused] = useState(false);
  if (isInStore && !wasFocused) setWasFocused(true);

  const swapCalculatorStates = useEffectEvent(() => {
    const { dispatch, getState } = getStore();
    // The store belongs to the calculator that was focused last. Its route has this key.
    const previousKey = getSharedStateOwner(ESTIMATE_CALCULATOR);
    if (previousKey === key) return;
    if (previousKey) coveredCalculators.set(previousKey, getState().estimateCalculator);
    claimSharedState(ESTIMATE_CALCULATOR, key);

    const savedState = coveredCalculators.get(key);
    if (!savedState) return;
    coveredCalculators.delete(key);
    dispatch(handleCalculatorReturnAction(savedState));
    // When the previous calculator opened, it cancelled the request for the terms of this car. Send the request again.
    if (savedState.isSelectedCarDurationLoading) {
      dispatch(handleCarDurationLoadAction({ id_cargrade: gradeId }));
    }
  });

  useLayoutEffect(() => {
    if (navigation.isFocused()) swapCalculatorStates();
    const stopListening = navigation.addListener('focus', () => swapCalculatorStates());
    return () => {
      stopListening();
      coveredCalculators.delete(key);
      // This calculator is closed, so the state in the store no longer belongs to any screen.
      if (isSharedStateOwner(ESTIMATE_CALCULATOR, key)) claimSharedState(ESTIMATE_CALCULATOR, '');
    };
  }, [navigation, key]);

  return wasFocused;
}
