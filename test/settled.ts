import { setTimeout as pause } from 'node:timers/promises';

import { act } from '@testing-library/react-native';
import axios, { getAdapter } from 'axios';

import { apiClient, newApiClient, orvikClient } from '@/core/api/http';
import { queryClient } from '@/core/api/query';

/**
 * How many turns of the event loop have to pass without a request. Within this time, a saga sends its next request, and
 * a new screen its first.
 */
const IDLE_TURNS = 10;

let startedRequests = 0;
let finishedRequests = 0;

for (const { defaults } of [axios, apiClient, newApiClient, orvikClient]) {
  const send = getAdapter(defaults.adapter);
  defaults.adapter = (config) => {
    startedRequests += 1;
    return send(config).finally(() => {
      finishedRequests += 1;
    });
  };
}

/**
 * Waits until all answers have been received and rendered, and no further request follows. Checking once that nothing is
 * loading would not be enough, since that is also true before the first request. Fake timers don't run meanwhile.
 */
export async function settled(): Promise<void> {
  for (let idleTurns = 0; idleTurns < IDLE_TURNS; idleTurns += 1) {
    const startedBefore = startedRequests;
    // Run everything that is due now, such as the next frame of a navigator.
    await act(() => pause(1));
    const hasNewRequest = startedRequests > startedBefore;
    const isWaitingForAnswer = startedRequests > finishedRequests;
    if (hasNewRequest || isWaitingForAnswer || queryClient.isFetching() > 0) idleTurns = 0;
  }
}
