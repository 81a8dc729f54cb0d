import { getStore, useAppSelector } from '@/core/state/store';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';

import { changesOf, toProfileChange } from '../profile/profileRecord';

function hasChanges(): boolean {
  const { auth, authenticatePhone, user } = getStore().getState();
  if (!auth.accessToken || !user.loadedProfile) return false;
  const form = toProfileChange(user.user, authenticatePhone.phoneAuth.phone);
  return Object.keys(changesOf(form, user.loadedProfile)).length > 0;
}

/** Asks before changes of the profile are left that were not saved. */
export function ProfileGuard() {
  const isSending = useAppSelector((state) => state.user.isUserInfoModifying);
  return <DiscardGuard isSending={isSending} isBegun={hasChanges} />;
}
