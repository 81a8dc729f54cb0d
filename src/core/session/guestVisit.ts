import { isWeb } from '@/core/config/platformFlags';

const KEY = 'guestAccessToken';

/**
 * A guest's session ends with the visit: the device may be somebody else's next. In a browser a visit lasts as long as
 * its tab, which a phone loads anew whenever it was short of memory. That of an installed app ends with its process.
 */
export function readGuestOfVisit(): string | null {
  try {
    return isWeb ? sessionStorage.getItem(KEY) : null;
  } catch {
    // The browser denies its storage. Then a reload ends the visit.
    return null;
  }
}

export function keepGuestOfVisit(token: string | null): void {
  if (!isWeb) return;
  try {
    if (token) sessionStorage.setItem(KEY, token);
    else sessionStorage.removeItem(KEY);
  } catch {
    // As above.
  }
}
