import { getStore } from '@/core/state/store';
import { errorReporter } from '@/platform/errorReporter';

import { isEmpty } from '../utils';

/** Tags crash reports with the signed-in member. Signed out, an earlier member stays set. */
export function identifyUser(): void {
  const { userId } = getStore().getState().auth;
  if (!isEmpty(userId)) errorReporter.setUser({ id: String(userId) });
}
