import { useAppSelector } from '@/core/state/store';

/** The one test of whether a member is signed in. It follows sign-in and sign-out at once. */
export const useIsLoggedIn = () => useAppSelector((state) => Boolean(state.auth.accessToken));
