import type { Page } from 'playwright-core';

import type { Service } from '../../service/server';

/**
 * A request whose answer comes late: the user has left the screen by then, and has opened another one of the same kind. The
 * test checks that the answer doesn't change that other screen.
 */
export type LateAnswer = {
  name: string;
  /** E-mail address of the member who is signed in. Without this address, the test runs as a guest. */
  member?: string;
  address: string;
  /** The method and path of the request, as the stand-in service lists them: "POST v7/community/:type". */
  request: string;
  /** Sends the request, leaves the screen, and opens another one of the same kind. */
  perform: (page: Page, service: Service) => Promise<void>;
  /** The message that the app shows when it has received the answer. Some answers lead to no message. */
  says?: string | RegExp;
};
