import type { ComponentType, ReactNode, Ref } from 'react';

import type { AppleAuthorization, AppleRequest } from './apple';

export type AppleWebRequest = AppleRequest & { clientId: string; redirectUri: string };

export type AppleWebFlowHandle = {
  /** Shows Apple's page. Rejects when the user leaves it or it gives no authorization. */
  signIn(request: AppleWebRequest): Promise<AppleAuthorization>;
};

type FrameProps = { isShow: boolean; onRequestClose: () => void; children: ReactNode };

/** `Frame` holds Apple's page. */
export type AppleWebFlowProps = { ref: Ref<AppleWebFlowHandle>; Frame: ComponentType<FrameProps> };

/** Sign in with Apple for Android, which has no system request for it. Browsers do not use it. */
export const AppleWebFlow = (_: AppleWebFlowProps) => null;
