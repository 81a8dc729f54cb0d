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

  /** Passes the grades to the caller, and ends the loading overlay. */
  function handleResult(result: unknown): void {
    if (!Array.isArray(result)) return handleFailure(new Error('The reply has no list of grades.'));
    const grades = result.filter(Boolean) as MyCarPriceRecord[];
    if (grades.length > 0) onGrades(grades);
    else onNone();
    // The overlay shows a success only if every record has an ID.
    if (isMyCarPrices(result)) LoadingOverlay.update({ status: 'success' });
    else LoadingOverlay.close();
  }

  /** Informs the caller, and shows the reason in a popup. */
  function handleFailure(failure: unknown): void {
    // When another member signs in, the query cache is cleared, which cancels the request.
    if (failure instanceof CancelledError) return LoadingOverlay.close();
    onFailure();
    handleMyCarPriceError(failure);
  }

  /** Creates a handler that ends the lookup and calls `handle`. After a cancelled lookup, the handler does nothing. */
  const createEndHandler = (handle: (outcome: unknown) => void) => (outcome: unknown) => {
    if (!isRunning) return;
    isRunning = false;
    handle(outcome);
  };

  LoadingOverlay.close(); // The overlay may still show the result of the previous lookup.
  LoadingOverlay.show();
  // The key is the same for all inputs. So remove the cached reply, which may belong to another car.
  queryClient.removeQueries({ queryKey });
  queryClient
    .fetchQuery({
      queryKey,
      queryFn: async () => {
        const isPrivately = !company;
        const reply = await fetchMyCarPrice(plate, company, mileage, isPrivately);
        return reply.data?.result ?? null;
      },
      networkMode: 'always', // Otherwise the overlay would stay until the device is online again.
    })
    .then(createEndHandler(handleResult), createEndHandler(handleFailure));

  return () => {
    if (!isRunning) return;
    isRunning = false;
    queryClient.removeQueries({ queryKey });
    LoadingOverlay.close();
  };
}
