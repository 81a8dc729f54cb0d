import { Platform } from 'react-native';

import { KAVRIN } from '@/core/config/constants';
import type { RootState } from '@/core/state/store';

import { isSocialPlatform } from '../social/socialPlatforms';
import type { SignInPlatform, SignUpRecord } from '../types';
import type { SubmitRequest } from './signupSlice';

/** Whatever is no social platform makes an e-mail account. */
export const toSignInPlatform = (platform: string | undefined): SignInPlatform =>
  isSocialPlatform(platform) ? platform : KAVRIN;

/** The body of the sign-up request. What a page did not ask for is left out. */
export function toSignUpRecord(
  { signup: { form, platformEmail }, authenticatePhone }: RootState,
  { deviceId, platform, phone = authenticatePhone.phoneAuth.phone }: SubmitRequest,
): SignUpRecord {
  return {
    sns_type: form.sso,
    // One of the two may have been begun and left above the other, and all share one form.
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
