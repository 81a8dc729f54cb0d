import { openLogin } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';

/** The `from` of every screen that a post or a thread opens. */
export const FROM_POST = 'community_detail';

/** Gives a check that lets a member pass, and sends everyone else to the login, which leads back here. */
export function useMemberGate(): () => boolean {
  const isLoggedIn = useIsLoggedIn();
  return () => {
    if (!isLoggedIn) openLogin({ from: FROM_POST, routeName: COMMUNITY_DETAIL });
    return isLoggedIn;
  };
}
