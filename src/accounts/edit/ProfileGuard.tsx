import { useEffect, useRef } from 'react';

import { getStore, useAppSelector } from '@/core/state/store';
import { deepComparison } from '@/core/utils';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';

import { toProfileChange } from '../profile/profileRecord';

/** All that a save would send. */
const readForm = () => {
  const { user, authenticatePhone } = getStore().getState();
  return toProfileChange(user.user, authenticatePhone.phoneAuth.phone);
};

const isSignedIn = () => Boolean(getStore().getState().auth.accessToken);

/** Asks before changes of the profile are left that were not saved. */
export function ProfileGuard() {
  const { isUserInfoDataFetching, isUserInfoModifying, userInfoModifyErrorData } = useAppSelector(
    ({ user }) => user,
  );
  const isRefused = Object.keys(userInfoModifyErrorData).length > 0;
  const saved = useRef(readForm());

  useEffect(() => {
    if (!isUserInfoDataFetching && !isUserInfoModifying && !isRefused) saved.current = readForm();
  }, [isUserInfoDataFetching, isUserInfoModifying, isRefused]);

  return (
    <DiscardGuard
      isSending={isUserInfoModifying}
      isBegun={() => isSignedIn() && !deepComparison(readForm(), saved.current)}
    />
  );
}
