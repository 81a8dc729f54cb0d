import { Platform } from 'react-native';

import { KAVRIN } from '@/core/config/constants';
import type { RootState } from '@/core/state/store';

import { isSocialPlatform } from '../social/socialPlatforms';
import type { SignInPlatform, SignUpRecord } from '../types';
import type { SubmitRequest } from './signupSlice';

/** Returns the social platform, or `KAVRIN` for anything else. That stands for an e-mail account. */
export const toSignInPlatform = (platform: string | undefined): SignInPlatform =>
  isSocialPlatform(platform) ? platform : KAVRIN;

/** Creates the body of the sign-up request. Optional fields that are empty are left out. */
export function toSignUpRecord(
  { signup: { form, platformEmail }, authenticatePhone }: RootState,
  { deviceId, platform, phone = authenticatePhone.phoneAuth.phone }: SubmitRequest,
): SignUpRecord {
  return {
    sns_type: form.sso,
    // The store may also contain the address or the password of another sign-up that the user has left. So the platform
    // decides which of them are sent.
    email: (platform !== KAVRIN && platformEmail) || form.email,
    password: (platform === KAVRIN && form.password) || undefined,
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
