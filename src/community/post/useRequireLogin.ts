import { openLogin } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';

/** The route parameter `from` of the screens that a post or its comments open. */
export const FROM_POST = 'community_detail';

/**
 * Returns a function to call before an action that only members can do. For a member, the function returns true. For a
 * guest, it opens the login and returns false. After the login, the user is back on this screen.
 */
export function useRequireLogin(): () => boolean {
  const isLoggedIn = useIsLoggedIn();
  return () => {
    if (!isLoggedIn) openLogin({ from: FROM_POST, routeName: COMMUNITY_DETAIL });
    return isLoggedIn;
  };
}
