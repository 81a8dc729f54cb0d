import { CancelledError } from '@tanstack/react-query';

import { queryClient } from '@/core/api/query';
import { requireList } from '@/core/api/requests';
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
 * Looks up the prices of a car while the loading overlay covers the screen. Returns a function that cancels the lookup:
 * the overlay closes, and no handler is called.
 */
export function startLookup(
  { plate, company, mileage }: LookupInputs,
  { onGrades, onNone, onFailure }: Handlers,
): () => void {
  let isRunning = true;

  /** Ends the lookup, and calls `handleEnd`. Does nothing if the lookup has already ended or was cancelled. */
  function endLookup(handleEnd: () => void): void {
    if (!isRunning) return;
    isRunning = false;
    handleEnd();
  }

  /** `result` has one record for each grade that the car may have. */
  function handleLookupResult(result: MyCarPriceRecord[]): void {
    const grades = result.filter(Boolean);
    if (grades.length > 0) onGrades(grades);
    else onNone();
    // The loading overlay shows a success before it closes, but not if the server has sent a broken record.
    const areAllRecordsValid = isMyCarPrices(result);
    if (areAllRecordsValid) LoadingOverlay.update({ status: 'success' });
    else LoadingOverlay.close();
  }

  function handleLookupFailure(failure: unknown): void {
    // Another member has signed in, which cancels all requests. So there is no failure to show.
    if (failure instanceof CancelledError) return LoadingOverlay.close();
    onFailure();
    handleMyCarPriceError(failure);
  }

  LoadingOverlay.close(); // The overlay may still show the result of the previous lookup.
  LoadingOverlay.show();
  // All lookups have the same query key, so the cached reply may belong to another car.
  queryClient.removeQueries({ queryKey });
  queryClient
    .fetchQuery({
      queryKey,
      queryFn: async () => {
        const isPrivately = !company;
        const reply = await fetchMyCarPrice(plate, company, mileage, isPrivately);
        return requireList(reply.data?.result);
      },
      // If the device is offline, fail at once. The loading overlay must not wait for a connection.
      networkMode: 'always',
    })
    .then(
      (result) => endLookup(() => handleLookupResult(result)),
      (failure) => endLookup(() => handleLookupFailure(failure)),
    );

  return () =>
    endLookup(() => {
      // Remove the query, so that it is not repeated after a failure.
      queryClient.removeQueries({ queryKey });
      LoadingOverlay.close();
    });
}
