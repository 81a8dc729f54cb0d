import type { Ref } from 'react';

import type { AppleAuthorization, AppleRequest } from './apple';

export type AppleWebRequest = AppleRequest & { clientId: string; redirectUri: string };

export type AppleWebFlowHandle = {
  /** Shows Apple's page. Rejects when the user leaves it or it gives no authorization. */
  signIn(request: AppleWebRequest): Promise<AppleAuthorization>;
};

export type AppleWebFlowProps = { ref: Ref<AppleWebFlowHandle> };

/** Sign in with Apple for Android, which has no system request for it. Browsers do not use it. */
export const AppleWebFlow = (_: AppleWebFlowProps) => null;
