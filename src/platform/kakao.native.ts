import { initializeKakaoSDK } from '@react-native-kakao/core';
import { login } from '@react-native-kakao/user';

import { settings } from '@/core/config/settings';

import type { Kakao } from './kakao';

let started: Promise<void> | undefined;

export const kakao: Kakao = {
  login: async () => {
    // Most runs of the app never need the SDK, so the first sign-in starts it.
    await (started ??= initializeKakaoSDK(settings.kakaoAppKey));
    return login();
  },
};
