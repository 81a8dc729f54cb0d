import { initializeKakaoSDK } from '@react-native-kakao/core';
import { login } from '@react-native-kakao/user';

import { settings } from '@/core/config/settings';

import type { Kakao } from './kakao';

/** The error codes of a sign-in that the user has refused. */
const REFUSALS = ['Cancelled', 'AccessDenied'];

let sdkStart: Promise<void> | undefined;

export const kakao: Kakao = {
  login: async () => {
    // Start the SDK only at the first sign-in, because most users never need it.
    sdkStart ??= initializeKakaoSDK(settings.kakaoAppKey);
    await sdkStart;
    return login().catch((failure: { code: string }) => {
      if (REFUSALS.includes(failure.code)) throw failure;
      // The sign-in with the KakaoTalk app has failed, for example because the app has no account. Use a web page.
      return login({ useKakaoAccountLogin: true });
    });
  },
};
