import { CancelledError } from '@tanstack/react-query';

import { queryClient } from '@/core/api/query';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';

import { handleMyCarPriceError } from '../handleMyCarPriceError';
import { fetchMyCarPrice } from '../myCarPriceApi';
import { isMyCarPrices } from '../records';
import type { MyCarPriceRecord } from '../types';

export type LookupInputs = { plate: string; company: string; mileage: string };

const queryKey = ['myCar'];

type Handlers = {
  /** Called with at least one record. */
  onGrades: (grades: MyCarPriceRecord[]) => void;
  /** Called if the server knows no price for this car. */
  onNone: () => void;
  onFailure: () => void;
};

/**
 * Looks up the prices of a car while the loading overlay covers the screen. Returns a function that cancels the lookup
 * if it is still running: no handler is called then, the request isn't repeated, and the overlay closes.
 */
export function startLookup(
  { plate, company, mileage }: LookupInputs,
  { onGrades, onNone, onFailure }: Handlers,
): () => void {
  let isRunning = true;

  function handleResult(result: unknown): void {
    if (!Array.isArray(result)) return handleFailure(new Error('The reply has no list of grades.'));
    const grades = result.filter(Boolean) as MyCarPriceRecord[];
    if (grades.length > 0) onGrades(grades);
    else onNone();
    if (isMyCarPrices(result)) LoadingOverlay.update({ status: 'success' });
    else LoadingOverlay.close();
  }

  function handleFailure(failure: unknown): void {
    // When another member signs in, the query cache is cleared, which cancels the request.
    if (failure instanceof CancelledError) return LoadingOverlay.close();
    onFailure();
    handleMyCarPriceError(failure);
  }

  /** Returns a handler that does nothing if the lookup was cancelled. */
  const endWith = (handle: (outcome: unknown) => void) => (outcome: unknown) => {
    if (!isRunning) return;
    isRunning = false;
    handle(outcome);
  };

  LoadingOverlay.close(); // The overlay may still show the result of the previous lookup.
  LoadingOverlay.show();
  // The key is the same for all inputs, so a cached reply may belong to another car.
  queryClient.removeQueries({ queryKey });
  queryClient
    .fetchQuery({
      queryKey,
      queryFn: async () => (await fetchMyCarPrice(plate, company, mileage, !company)).data?.result ?? null,
      networkMode: 'always', // Otherwise the overlay would stay until the device is online again.
    })
    .then(endWith(handleResult), endWith(handleFailure));

  return () => {
    if (!isRunning) return;
    isRunning = false;
    queryClient.removeQueries({ queryKey });
    LoadingOverlay.close();
  };
}
