import { useState } from 'react';

/**
 * `isRefetching` is true while a refetch runs that the user has started, for example by pulling the list down. Unlike
 * the query's own flag, it stays false during refetches in the background.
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
