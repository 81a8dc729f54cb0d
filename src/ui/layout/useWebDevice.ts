import { isWeb } from '@/core/config/platformFlags';

/** Phone browser or desktop browser; on phones the app itself is neither. */
export function useWebDevice(): { isMobileWeb: boolean; isPcWeb: boolean } {
  const isPhone = isWeb && /iphone|ipad|ipod|android/i.test(navigator.userAgent);
  return { isMobileWeb: isPhone, isPcWeb: isWeb && !isPhone };
}
