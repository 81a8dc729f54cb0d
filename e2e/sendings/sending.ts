import type { Page } from 'playwright-core';

import type { Service } from '../../service/server';

/**
 * A request that changes something. The tests let the answer to the first attempt get lost. The app then has to find out
 * whether the server has made the change.
 */
export type Sending = {
  name: string;
  /** E-mail address of the member who is signed in. Without this address, the test runs as a guest. */
  member?: string;
  address: string;
  /** The method and path of the request, as the stand-in service lists them: "POST v7/community/:type". */
  request: string;
  /** Does everything up to the tap that sends the request. */
  perform: (page: Page, service: Service) => Promise<void>;
  /**
   * The message of the app at the end. It comes after the second request. If the first one has created something, the app
   * finds that and sends no second request.
   */
  says: string | RegExp;
};
