import { useRoute } from '@react-navigation/native';

import { getStore, useAppSelector } from '@/core/state/store';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';

import { selectScreenVerification } from '../phone/screenVerification';
import { getChangedFields, toProfileChange } from '../profile/profileRecord';

function hasChanges(screen: string): boolean {
  const state = getStore().getState();
  const { auth, user } = state;
  if (!auth.accessToken || !user.loadedProfile) return false;
  const form = toProfileChange(user.user, selectScreenVerification(screen, state).phoneAuth.phone);
  return Object.keys(getChangedFields(form, user.loadedProfile)).length > 0;
}

/** Asks before changes of the profile are left that were not saved. */
export function ProfileDiscardGuard() {
  const { key } = useRoute();
  const isSending = useAppSelector((state) => state.user.isUserInfoModifying);
  return <DiscardGuard isSending={isSending} hasUnsavedInput={() => hasChanges(key)} />;
}
