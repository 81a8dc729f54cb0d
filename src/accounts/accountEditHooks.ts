import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { toServerProfile } from './profile/profileRecord';
import {
  handleDuplicateNicknameRequestAction,
  handleModifyPasswordRequestAction,
  handleVerifyPasswordRequestAction,
  hanldeModifyUserInfoRequestAction,
  setModifyErrorAction,
  setModifyUserAction,
  type AccountEditForm,
} from './userSlice';

/** Returns a function that changes fields of the form in which members edit their account. */
export function useOnChangeModifyUser() {
  const dispatch = useAppDispatch();
  const isNicknameAvailable = useAppSelector((state) => state.user.user.isNotDuplicateNickname);
  return (fields: Partial<AccountEditForm>) => {
    // The member has changed the nickname after the duplicate check. So it must be checked again.
    if (fields.nickname && isNicknameAvailable) {
      dispatch(setModifyUserAction({ isNotDuplicateNickname: false }));
      dispatch(setModifyErrorAction({ nickname: false }));
    }
    dispatch(setModifyUserAction(fields));
  };
}

/** Returns a function that asks the server if the member has typed the current password correctly. */
export function useOnBlurPassword() {
  const dispatch = useAppDispatch();
  const password = useAppSelector((state) => state.user.user.password);
  return () => {
    dispatch(setModifyErrorAction({ password: false }));
    dispatch(handleVerifyPasswordRequestAction({ password }));
  };
}

/** Returns a function that changes the member's password to `newPassword`. */
export function useOnPressModifyPassword(newPassword: string) {
  const dispatch = useAppDispatch();
  const password = useAppSelector((state) => state.user.user.password);
  return () => {
    dispatch(handleModifyPasswordRequestAction({ prev_password: password, new_password: newPassword }));
  };
}

/** Returns a function that asks the server if the typed nickname is still available. */
export function useOnPressDuplicateNickname() {
  const dispatch = useAppDispatch();
  const nickname = useAppSelector((state) => state.user.user.nickname);
  return () => {
    dispatch(handleDuplicateNicknameRequestAction({ nickname }));
  };
}

/** Returns a function that saves the edited profile on the server. */
export function useOnPressModifyUserInfo() {
  const dispatch = useAppDispatch();
  const form = useAppSelector((state) => state.user.user);
  const phone = useAppSelector((state) => state.authenticatePhone.phoneAuth.phone);
  return () => {
    dispatch(hanldeModifyUserInfoRequestAction(toServerProfile(form, phone)));
  };
}
