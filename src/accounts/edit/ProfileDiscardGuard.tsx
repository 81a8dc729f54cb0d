import { useRoute } from '@react-navigation/native';

import { getStore, useAppSelector, type RootState } from '@/core/state/store';
import { deepComparison } from '@/core/utils';
import { SCREEN_HEADER_HEIGHT } from '@/ui/headers/HeaderStyles';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { selectPhoneVerification } from '../phone/phoneVerification';
import { toServerProfile } from '../profile/profileRecord';

/** True if the form differs from the profile that was last loaded or sent. `screenKey` is the key of the form's route. */
function hasUnsavedChanges(screenKey: string, state: RootState): boolean {
  const { auth, user } = state;
  if (!auth.accessToken || !user.loadedProfile) return false;
  // The phone number is not in `user.user`, but in the state of the phone verification.
  const { phone } = selectPhoneVerification(screenKey, state).phoneAuth;
  return !deepComparison(toServerProfile(user.user, phone), user.loadedProfile);
}

/** Asks for confirmation before the user leaves the account edit with unsaved changes. */
export function ProfileDiscardGuard() {
  const { key } = useRoute();
  const isSaving = useAppSelector((state) => state.user.isUserInfoModifying);
  // True during the request only if the member has gone on typing. These changes are not being sent.
  const hasChanges = useAppSelector((state) => hasUnsavedChanges(key, state));
  useLoadingOverlay(isSaving, SCREEN_HEADER_HEIGHT);
  return (
    <DiscardGuard
      isSending={isSaving && !hasChanges}
      hasUnsavedInput={() => hasUnsavedChanges(key, getStore().getState())}
    />
  );
}
