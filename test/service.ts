import { globalAgent } from 'node:http';

import axios, { type AxiosError } from 'axios';

import { apiClient, newApiClient, orvikClient } from '@/core/api/http';
import { startService, type Service } from '@service/server';

type Options = Omit<NonNullable<Parameters<typeof startService>[0]>, 'port'>;

// On a busy machine a screen may take longer to compile than the clients wait for an answer.
for (const { defaults, interceptors } of [axios, apiClient, newApiClient, orvikClient]) {
  defaults.timeout = 0;
  // Of an answer that is cut off, Node hands on the beginning. Phones and browsers tell of none at all.
  interceptors.response.use(undefined, (failure: AxiosError) => {
    if (failure.response?.data === undefined) delete failure.response;
    throw failure;
  });
}

/** Runs the stand-in service for the tests of one file, on the port that `setup.ts` gave to the app. */
export function runService(options?: Options): { readonly current: Service } {
  const running = {} as { current: Service };
  beforeAll(async () => {
    running.current = await startService({ ...options, port: Number(process.env.TEST_SERVICE_PORT) });
  });
  afterEach(() => expect(running.current.unknownRequests.splice(0)).toEqual([]));
  afterAll(async () => {
    await running.current.close();
    // The next test file may use the same port, and must not get the connections to this service.
    globalAgent.destroy();
  });
  return running;
}
