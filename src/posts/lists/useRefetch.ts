import { useState } from 'react';

/**
 * `isRefetching` is true only while a refetch runs that the user has started, for example by pulling the list down. The
 * flag of the query itself would also be true during refetches in the background.
 */
export function useRefetch(refetch: () => unknown) {
  const [isRefetching, setIsRefetching] = useState(false);

  async function onRefetch(): Promise<void> {
    // An async function turns any error that `refetch` throws into a rejection, so `finally` runs in every case.
    const runRefetch = async () => refetch();
    setIsRefetching(true);
    await runRefetch().finally(() => setIsRefetching(false));
  }

  return { isRefetching, onRefetch };
}
