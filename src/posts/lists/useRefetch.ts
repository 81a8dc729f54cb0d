import { useState } from 'react';

/** Flags a refetch that the user asked for. A query's own flag is also on during those in the background. */
export function useRefetch(refetch: () => unknown) {
  const [isRefetching, setIsRefetching] = useState(false);

  async function onRefetch(): Promise<void> {
    setIsRefetching(true);
    await new Promise((resolve) => resolve(refetch())).finally(() => setIsRefetching(false));
  }

  return { isRefetching, onRefetch };
}
