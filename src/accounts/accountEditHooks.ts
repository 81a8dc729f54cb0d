import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { toProfileChange } from './profile/profileRecord';
import {
  handleDuplicateNicknameRequestAction,
  handleModifyPasswordRequestAction,
  handleVerifyPasswordRequestAction,
  hanldeModifyUserInfoRequestAction,
  setModifyErrorAction,
  setModifyUserAction,
  type AccountEditForm,
} from './userSlice';

/** Returns a function that changes fields of the account edit. */
export function useOnChangeModifyUser() {
  const dispatch = useAppDispatch();
  const isNicknameAvailable = useAppSelector((state) => state.user.user.isNotDuplicateNickname);
  return (fields: Partial<AccountEditForm>) => {
    // The duplicate check was about the previous nickname, so the new one needs another check.
    if (fields.nickname && isNicknameAvailable) {
      dispatch(setModifyUserAction({ isNotDuplicateNickname: false }));
      dispatch(setModifyErrorAction({ nickname: false }));
    }
    dispatch(setModifyUserAction(fields));
  };
}

/** Returns a function that checks with the server if the current password is right. */
export function useOnBlurPassword() {
  const dispatch = useAppDispatch();
  const password = useAppSelector((state) => state.user.user.password);
  return () => {
    dispatch(setModifyErrorAction({ password: false }));
    dispatch(handleVerifyPasswordRequestAction({ password }));
  };
}

export function useOnPressModifyPassword(newPassword: string) {
  const dispatch = useAppDispatch();
  const password = useAppSelector((state) => state.user.user.password);
  return () => {
    dispatch(handleModifyPasswordRequestAction({ prev_password: password, new_password: newPassword }));
  };
}

export function useOnPressDuplicateNickname() {
  const dispatch = useAppDispatch();
  const nickname = useAppSelector((state) => state.user.user.nickname);
  return () => {
    dispatch(handleDuplicateNicknameRequestAction({ nickname }));
  };
}

export function useOnPressModifyUserInfo() {
  const dispatch = useAppDispatch();
  const form = useAppSelector((state) => state.user.user);
  const phone = useAppSelector((state) => state.authenticatePhone.phoneAuth.phone);
  return () => {
    dispatch(hanldeModifyUserInfoRequestAction(toProfileChange(form, phone)));
  };
}
