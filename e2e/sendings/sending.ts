import type { Page } from 'playwright-core';

import type { Service } from '../../service/server';

/** Something that a person sends, up to the tap that sends it. */
export type Sending = {
  name: string;
  /** E-mail address of the member; a visitor without one. */
  member?: string;
  address: string;
  /** The line of the request in the stand-in service: "POST v7/community/:type". */
  request: string;
  perform: (page: Page, service: Service) => Promise<void>;
  /** What the app says after the second request, or after a look for what must not exist twice. */
  says: string | RegExp;
};
