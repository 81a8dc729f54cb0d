import { useAppSelector } from '@/core/state/store';

/** True if a member is signed in. A guest is not. */
export const useIsLoggedIn = () => useAppSelector((state) => Boolean(state.auth.accessToken));
