import { useNavigation, useRoute } from '@react-navigation/native';
import { useEffectEvent, useLayoutEffect, useState } from 'react';

import { ESTIMATE_CALCULATOR as PLACE } from '@/core/navigation/routeNames';
import { claimPlace, holderOf, holdsPlace, useHoldsPlace } from '@/core/navigation/storePlaces';
import { getStore, useAppSelector, type RootState } from '@/core/state/store';

import {
  handleCalculatorReturnAction,
  handleCarDurationLoadAction,
  type EstimateCalculatorState,
} from './estimateCalculatorSlice';

/** What each covered calculator holds, by the key of its route. The store has that of the one in front. */
const covered = new Map<string, EstimateCalculatorState>();

export const calculatorOf = (key: string, state: RootState) => covered.get(key) ?? state.estimateCalculator;

/** Reads what the calculator on this screen holds, whatever another one above it prices. */
export function useCalculator<Part>(select: (calculator: EstimateCalculatorState) => Part): Part {
  const { key } = useRoute();
  return useAppSelector((state) => select(calculatorOf(key, state)));
}

/**
 * Gives the store to the calculator on this screen whenever it comes to the front, as it was left. One that has not been
 * there yet has nothing to show: a new session opens all screens anew.
 */
export function useOwnCalculator(gradeId: number): boolean {
  const navigation = useNavigation();
  const { key } = useRoute();
  const isOwn = useHoldsPlace(PLACE, key);
  const [hasBegun, setBegun] = useState(false);
  if (isOwn && !hasBegun) setBegun(true);

  const comeToFront = useEffectEvent(() => {
    const { dispatch, getState } = getStore();
    const before = holderOf(PLACE);
    if (before === key) return;
    if (before) covered.set(before, getState().estimateCalculator);
    claimPlace(PLACE, key);
    const own = covered.get(key);
    if (!own) return;
    covered.delete(key);
    dispatch(handleCalculatorReturnAction(own));
    // The one above has ended this request with its own.
    if (own.isSelectedCarDurationLoading) dispatch(handleCarDurationLoadAction({ id_cargrade: gradeId }));
  });

  useLayoutEffect(() => {
    if (navigation.isFocused()) comeToFront();
    const stopListening = navigation.addListener('focus', () => comeToFront());
    return () => {
      stopListening();
      covered.delete(key);
      if (holdsPlace(PLACE, key)) claimPlace(PLACE, '');
    };
  }, [navigation, key]);

  return hasBegun;
}
