import { useEffect, useRef } from 'react';

import { getStore, useAppSelector } from '@/core/state/store';
import { deepComparison } from '@/core/utils';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';

const readForm = () => {
  const { isNotDuplicateNickname: _, ...form } = getStore().getState().user.user;
  return form;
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
