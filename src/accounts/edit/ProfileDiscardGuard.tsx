import { useRoute } from '@react-navigation/native';

import { getStore, useAppSelector } from '@/core/state/store';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';

import { selectPhoneVerification } from '../phone/phoneVerification';
import { getChangedFields, toServerProfile } from '../profile/profileRecord';

/** True if the member has changed the loaded profile in the form. `screenKey` is the key of the form's route. */
function hasUnsavedChanges(screenKey: string): boolean {
  const state = getStore().getState();
  const { auth, user } = state;
  if (!auth.accessToken || !user.loadedProfile) return false;
  // The phone number is not in `user.user`, but in the state of the phone verification.
  const { phone } = selectPhoneVerification(screenKey, state).phoneAuth;
  const profile = toServerProfile(user.user, phone);
  return Object.keys(getChangedFields(profile, user.loadedProfile)).length > 0;
}

/** Asks for confirmation before the user leaves the account edit with unsaved changes. */
export function ProfileDiscardGuard() {
  const { key } = useRoute();
  const isSending = useAppSelector((state) => state.user.isUserInfoModifying);
  return <DiscardGuard isSending={isSending} hasUnsavedInput={() => hasUnsavedChanges(key)} />;
}
