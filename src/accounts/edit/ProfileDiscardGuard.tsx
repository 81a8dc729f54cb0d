import { useRoute } from '@react-navigation/native';

import { getStore, useAppSelector } from '@/core/state/store';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';

import { selectPhoneVerification } from '../phone/phoneVerification';
import { getChangedFields, toProfileChange } from '../profile/profileRecord';

/** True if the profile in the form differs from the stored one. `screenKey` is the key of the form's route. */
function hasUnsavedChanges(screenKey: string): boolean {
  const state = getStore().getState();
  const { auth, user } = state;
  if (!auth.accessToken || !user.loadedProfile) return false;
  const { phone } = selectPhoneVerification(screenKey, state).phoneAuth;
  const profile = toProfileChange(user.user, phone);
  return Object.keys(getChangedFields(profile, user.loadedProfile)).length > 0;
}

/** Asks for confirmation before the user leaves the account edit with unsaved changes. */
export function ProfileDiscardGuard() {
  const { key } = useRoute();
  const isSending = useAppSelector((state) => state.user.isUserInfoModifying);
  return <DiscardGuard isSending={isSending} hasUnsavedInput={() => hasUnsavedChanges(key)} />;
}
