import { getStore } from '@/core/state/store';
import { errorReporter } from '@/platform/errorReporter';

import { isEmpty } from '../utils';

/** Adds the signed-in member's ID to crash reports. After a logout, they still contain the last member's ID. */
export function identifyUser(): void {
  const { userId } = getStore().getState().auth;
  if (!isEmpty(userId)) errorReporter.setUser({ id: String(userId) });
}
