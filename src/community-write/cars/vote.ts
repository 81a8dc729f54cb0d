import { handleSelectionListStoreResetAction } from '@/cars/selectionListSlice';
import type { VsPair } from '@/cars/types';
import { getStore } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

/** The block in which the user chooses two cars for a vote. The toolbar opens the block, and the form shows it. */
export type Vote = { isShown: boolean; setIsShown: (isShown: boolean) => void };

export const hasVoteCar = ({ carOne, carTwo }: VsPair = {}) => !isEmpty(carOne) || !isEmpty(carTwo);

/**
 * Removes the car tags and the cars of the vote. A post can have either tags or a vote. So the user has to remove one
 * of them before adding the other one.
 */
export function removeAllCars(vote: Vote, { isVoteShown }: { isVoteShown: boolean }): void {
  vote.setIsShown(isVoteShown);
  getStore().dispatch(handleSelectionListStoreResetAction());
}
