import { globalAgent } from 'node:http';

import axios, { type AxiosError } from 'axios';

import { apiClient, newApiClient, orvikClient } from '@/core/api/http';
import { startService, type Service } from '@service/server';

type Options = Omit<NonNullable<Parameters<typeof startService>[0]>, 'port'>;

// On a busy machine, compiling a screen can take longer than the normal timeout of a request. So requests have none here.
for (const { defaults, interceptors } of [axios, apiClient, newApiClient, orvikClient]) {
  defaults.timeout = 0;
  // If the connection breaks during an answer, Node returns the part that it has received. Phones and browsers return
  // no answer at all.
  interceptors.response.use(undefined, (failure: AxiosError) => {
    if (failure.response?.data === undefined) delete failure.response;
    throw failure;
  });
}

/**
 * Starts the stand-in service before the tests of a file, and closes it after them. A test fails if the app sends a request
 * that the service doesn't know. The app knows the port from `setup.ts`.
 */
export function runService(options?: Options): { readonly current: Service } {
  const running = {} as { current: Service };
  beforeAll(async () => {
    running.current = await startService({ ...options, port: Number(process.env.TEST_SERVICE_PORT) });
  });
  afterEach(() => expect(running.current.unknownRequests.splice(0)).toEqual([]));
  afterAll(async () => {
    await running.current.close();
    // Close all connections to this service. The next test file may use the same port, and would reuse them.
    globalAgent.destroy();
  });
  return running;
}
