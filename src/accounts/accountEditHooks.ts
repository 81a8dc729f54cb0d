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

export function useOnChangeModifyUser() {
  const dispatch = useAppDispatch();
  const hasPassed = useAppSelector((state) => state.user.user.isNotDuplicateNickname);
  return (fields: Partial<AccountEditForm>) => {
    // The pass was given to the nickname as it stood.
    if (fields.nickname && hasPassed) {
      dispatch(setModifyUserAction({ isNotDuplicateNickname: false }));
      dispatch(setModifyErrorAction({ nickname: false }));
    }
    dispatch(setModifyUserAction(fields));
  };
}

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
