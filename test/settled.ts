import { setTimeout as pause } from 'node:timers/promises';

import { act } from '@testing-library/react-native';
import axios, { getAdapter } from 'axios';

import { apiClient, newApiClient, orvikClient } from '@/core/api/http';
import { queryClient } from '@/core/api/query';

/** Enough for one step of a workflow to lead to its next request, or for a screen to open and begin to load. */
const QUIET_TURNS = 10;

let begun = 0;
let ended = 0;

for (const { defaults } of [axios, apiClient, newApiClient, orvikClient]) {
  const send = getAdapter(defaults.adapter);
  defaults.adapter = (config) => {
    begun += 1;
    return send(config).finally(() => (ended += 1));
  };
}

/**
 * Waits until all is at rest: the answers have come, they are shown, and nothing follows from them. That no query
 * and no slice is loading says less, since it is also true before they begin. Faked timers stand still meanwhile.
 */
export async function settled(): Promise<void> {
  for (let quiet = 0; quiet < QUIET_TURNS; quiet += 1) {
    const before = begun;
    // What is due at once comes first, such as the next frame of a navigator.
    await act(() => pause(1));
    if (begun > before || begun > ended || queryClient.isFetching() > 0) quiet = 0;
  }
}
