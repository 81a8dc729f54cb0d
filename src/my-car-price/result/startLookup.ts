import { CancelledError } from '@tanstack/react-query';

import { queryClient } from '@/core/api/query';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';

import { handleMyCarPriceError } from '../handleMyCarPriceError';
import { fetchMyCarPrice } from '../myCarPriceApi';
import { isMyCarPrices } from '../records';
import type { MyCarPriceRecord } from '../types';

export type LookupInputs = { plate: string; company: string; mileage: string };

const queryKey = ['myCar'];

type Course = {
  onGrades: (grades: MyCarPriceRecord[]) => void;
  /** The server knows no price for this car. */
  onNone: () => void;
  onFailure: () => void;
};

/**
 * Looks a price up under the loading overlay, which ends however the lookup does. The returned function gives a
 * lookup up that is still running: its reply is not applied and it is not tried again.
 */
export function startLookup(
  { plate, company, mileage }: LookupInputs,
  { onGrades, onNone, onFailure }: Course,
): () => void {
  let isRunning = true;

  function succeed(result: unknown): void {
    if (!Array.isArray(result)) return fail(new Error('The reply has no list of grades.'));
    const grades = result.filter(Boolean) as MyCarPriceRecord[];
    if (grades.length > 0) onGrades(grades);
    else onNone();
    if (isMyCarPrices(result)) LoadingOverlay.update({ status: 'success' });
    else LoadingOverlay.close();
  }

  function fail(failure: unknown): void {
    // The cache drops its queries when the member changes.
    if (failure instanceof CancelledError) return LoadingOverlay.close();
    onFailure();
    handleMyCarPriceError(failure);
  }

  const ending = (end: (outcome: unknown) => void) => (outcome: unknown) => {
    if (!isRunning) return;
    isRunning = false;
    end(outcome);
  };

  LoadingOverlay.close(); // It may still be showing how the lookup before ended.
  LoadingOverlay.show();
  // The key names no inputs, so whatever is kept under it belongs to another lookup.
  queryClient.removeQueries({ queryKey });
  queryClient
    .fetchQuery({
      queryKey,
      queryFn: async () => (await fetchMyCarPrice(plate, company, mileage, !company)).data?.result ?? null,
      networkMode: 'always', // Offline it would wait for the network, and the overlay with it.
    })
    .then(ending(succeed), ending(fail));

  return () => {
    if (!isRunning) return;
    isRunning = false;
    queryClient.removeQueries({ queryKey });
    LoadingOverlay.close();
  };
}
