import { APPLE, DEFAULT_IMAGE_URL, KAKAO } from '@/core/config/constants';

import type { SocialPlatform } from '../types';

/** The texts and the logo for each platform. `account` describes an account that was created through the platform. */
export const SOCIAL_PLATFORMS = {
  [KAKAO]: { name: '카카오', account: '카카오 소셜 가입', logo: 'kakao' },
  [APPLE]: { name: 'Apple', account: '애플 소셜 가입', logo: 'apple' },
} satisfies Record<SocialPlatform, { name: string; account: string; logo: string }>;

export const isSocialPlatform = (platform: string | undefined): platform is SocialPlatform =>
  platform !== undefined && Object.hasOwn(SOCIAL_PLATFORMS, platform);

/** Returns the address of the platform's logo. For an e-mail account, it is the picture of a user. */
export function getPlatformImageUrl(platform?: string): string {
  const logo = isSocialPlatform(platform) ? SOCIAL_PLATFORMS[platform].logo : 'user';
  return `${DEFAULT_IMAGE_URL}login/${logo}_logo_circle.png`;
}
