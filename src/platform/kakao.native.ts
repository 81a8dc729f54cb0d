import { initializeKakaoSDK } from '@react-native-kakao/core';
import { login } from '@react-native-kakao/user';

import { settings } from '@/core/config/settings';

import type { Kakao } from './kakao';

/** What the user has declined. */
const REFUSALS = ['Cancelled', 'AccessDenied'];

let started: Promise<void> | undefined;

export const kakao: Kakao = {
  login: async () => {
    // Most runs of the app never need the SDK, so the first sign-in starts it.
    await (started ??= initializeKakaoSDK(settings.kakaoAppKey));
    return login().catch((failure: { code: string }) => {
      if (REFUSALS.includes(failure.code)) throw failure;
      // KakaoTalk is installed, but nobody has signed in to it.
      return login({ useKakaoAccountLogin: true });
    });
  },
};
