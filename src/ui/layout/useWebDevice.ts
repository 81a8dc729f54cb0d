import { isWeb } from '@/core/config/platformFlags';

/** The kind of device on which a browser shows the app. In the installed app, both values are false. */
export function useWebDevice(): { isMobileWeb: boolean; isPcWeb: boolean } {
  const isMobileWeb = isWeb && /iphone|ipad|ipod|android/i.test(navigator.userAgent);
  return { isMobileWeb, isPcWeb: isWeb && !isMobileWeb };
}
