import { useAppSelector } from '@/core/state/store';

/** True if a member is signed in, false for guests. */
export const useIsLoggedIn = () => useAppSelector((state) => Boolean(state.auth.accessToken));
