import { Platform } from 'react-native';

import { KAVRIN } from '@/core/config/constants';
import type { RootState } from '@/core/state/store';

import { isSocialPlatform } from '../social/socialPlatforms';
import type { SignInPlatform, SignUpRecord } from '../types';
import type { SubmitRequest } from './signupSlice';

/** Returns `platform` if it is a social platform, and otherwise `KAVRIN`, which stands for an e-mail account. */
export const toSignInPlatform = (platform: string | undefined): SignInPlatform =>
  isSocialPlatform(platform) ? platform : KAVRIN;

/** Creates the body of the sign-up request. Optional fields that are empty are left out. */
export function toSignUpRecord(state: RootState, request: SubmitRequest): SignUpRecord {
  const { form, platformEmail } = state.signup;
  const { deviceId, platform, phone = state.authenticatePhone.phoneAuth.phone } = request;
  const isEmailAccount = platform === KAVRIN;
  return {
    sns_type: form.sso,
    // The user may have left a sign-up with an e-mail address before. Its address and password are still in the store,
    // but don't belong to a social account.
    email: isEmailAccount ? form.email : platformEmail || form.email,
    password: isEmailAccount ? form.password || undefined : undefined,
    phone,
    name: form.name || undefined,
    nickname: form.nickname,
    birth_date: form.birth.value || undefined,
    location: form.residence.value,
    buy_count: form.buyCount.value,
    gender: form.gender.value,
    is_new: form.isNew,
    id_user_guest: form.idUserGuest,
    device_type: Platform.OS,
    device_id: deviceId,
    platform,
  };
}
