import { handleSelectionListStoreResetAction } from '@/cars/selectionListSlice';
import type { VsPair } from '@/cars/types';
import { getStore } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

/**
 * The part of the form in which the user chooses two cars. Readers of the post can then vote for one of them. The user
 * can show and hide this part.
 */
export type Vote = { isShown: boolean; setIsShown: (isShown: boolean) => void };

export const hasVoteCar = ({ carOne, carTwo }: VsPair = {}) => !isEmpty(carOne) || !isEmpty(carTwo);

/** Removes the car tags and the cars of the vote from the post. */
export const removeAllCars = () => getStore().dispatch(handleSelectionListStoreResetAction());
