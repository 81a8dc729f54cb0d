import { APPLE, KAKAO } from '@/core/config/constants';

import type { SocialPlatform } from '../types';

/** What lists of accounts call each platform. */
export const SOCIAL_PLATFORMS = {
  [KAKAO]: { name: '카카오', account: '카카오 소셜 가입' },
  [APPLE]: { name: 'Apple', account: '애플 소셜 가입' },
} satisfies Record<SocialPlatform, { name: string; account: string }>;

export const isSocialPlatform = (platform: string | undefined): platform is SocialPlatform =>
  platform !== undefined && Object.hasOwn(SOCIAL_PLATFORMS, platform);
