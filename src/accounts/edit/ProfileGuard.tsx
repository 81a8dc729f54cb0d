/*
 * Compares the profile form in the store with the loaded profile when `DiscardGuard` asks, not on
 * each render.
 */
import { useRoute } from '@react-navigation/native';

import { getStore, useAppSelector } from '@/core/state/store';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';

import { verificationOf } from '../phone/useOwnVerification';
import { changesOf, toProfileChange } from '../profile/profileRecord';

function hasChanges(screen: string): boolean {
  const state = getStore().getState();
  const { auth, user } = state;
  // Without a session or a loaded profile there is nothing to compare with, so leaving needs no
  // question.
  if (!auth.accessToken || !user.loadedProfile) return false;
  // The phone number belongs to this screen's verification, hence the route key.
  const form = toProfileChange(user.user, verificationOf(screen, state).phoneAuth.phone);
  return Object.keys(changesOf(form, user.loadedProfile)).length > 0;
}

/** Asks before changes of the profile are left that were not saved. */
export function ProfileGuard() {
  const { key } = useRoute();
  const isSending = useAppSelector((state) => state.user.isUserInfoModifying);
  return <DiscardGuard isSending={isSending} hasUnsavedInput={() => hasChanges(key)} />;
}
