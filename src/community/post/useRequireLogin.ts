import { openLogin } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';

/** The route parameter `from` of the screens that a post or its comments open. */
export const FROM_POST = 'community_detail';

/**
 * For actions that only members can do: `if (!requireLogin()) return;`. The returned function opens the login for a
 * guest, and returns true for a member.
 */
export function useRequireLogin(): () => boolean {
  const isLoggedIn = useIsLoggedIn();
  return () => {
    if (!isLoggedIn) openLogin({ from: FROM_POST, routeName: COMMUNITY_DETAIL });
    return isLoggedIn;
  };
}
