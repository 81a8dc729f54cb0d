import { handleSelectionListStoreResetAction } from '@/cars/selectionListSlice';
import type { VsPair } from '@/cars/types';
import { getStore } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

/**
 * The part of the form in which the user chooses two cars. Readers of the post can then vote for one of them. A button
 * of the toolbar shows this part, and the user can close it again.
 */
export type Vote = { isShown: boolean; setIsShown: (isShown: boolean) => void };

export const hasVoteCar = ({ carOne, carTwo }: VsPair = {}) => !isEmpty(carOne) || !isEmpty(carTwo);

/**
 * Removes all cars from the post: the car tags, and the cars between which readers can vote. Then shows or hides the
 * part of the form for a vote.
 */
export function removeTagsAndVote(vote: Vote, { isVoteShown }: { isVoteShown: boolean }): void {
  vote.setIsShown(isVoteShown);
  getStore().dispatch(handleSelectionListStoreResetAction());
}
