import type { Page } from 'playwright-core';

import type { Service } from '../../service/server';

/** Something whose answer is slow, and what its reader opens meanwhile. */
export type LateAnswer = {
  name: string;
  /** E-mail address of the member; a visitor without one. */
  member?: string;
  address: string;
  /** The line of the request in the stand-in service: "POST v7/community/:type". Its first answer is held. */
  request: string;
  /** Does it, leaves, opens another of its kind, and waits until that one shows. */
  perform: (page: Page, service: Service) => Promise<void>;
  /** How the app tells of the end, if it does. */
  says?: string | RegExp;
};
