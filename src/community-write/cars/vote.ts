import { handleSelectionListStoreResetAction } from '@/cars/selectionListSlice';
import type { VsPair } from '@/cars/types';
import { getStore } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

/** The block of the two-car vote, which the toolbar shows and the form holds. */
export type Vote = { isShown: boolean; setIsShown: (isShown: boolean) => void };

export const hasVoteCar = ({ carOne, carTwo }: VsPair = {}) => !isEmpty(carOne) || !isEmpty(carTwo);

/** A post has car tags or a vote, never both. */
export function removeAllCars(vote: Vote, showsVote: boolean): void {
  vote.setIsShown(showsVote);
  getStore().dispatch(handleSelectionListStoreResetAction());
}
