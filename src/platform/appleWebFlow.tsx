import type { ComponentType, ReactNode, Ref } from 'react';

import type { AppleAuthorization, AppleRequest } from './apple';

export type AppleWebRequest = AppleRequest & { clientId: string; redirectUri: string };

export type AppleWebFlowHandle = {
  /** Opens Apple's page. Rejects if the user closes the page, or if Apple doesn't authorize the user. */
  signIn(request: AppleWebRequest): Promise<AppleAuthorization>;
};

type FrameProps = { isShow: boolean; onRequestClose: () => void; children: ReactNode };

/** `Frame` is the full-screen modal in which Apple's page is shown. */
export type AppleWebFlowProps = { ref: Ref<AppleWebFlowHandle>; Frame: ComponentType<FrameProps> };

/** Signs in with Apple on a web page, because Android has no system dialog for it. In browsers this does nothing. */
export const AppleWebFlow = (_: AppleWebFlowProps) => null;
