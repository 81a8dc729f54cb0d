import { splitRootStack } from '@/accounts/signInStacks';
import { navigate, navigationDispatch, routeActions } from '@/core/navigation/navigation';
import {
  AUTH,
  BEST_SHOT_WRITE,
  COMMUNITY_WRITE,
  EMAIL_LOGIN,
  ESTIMATE_LIST,
  GUEST,
  GUEST_LOGIN,
  REVIEW_IMAGE,
} from '@/core/navigation/routeNames';
import { handleCleanUpAction } from '@/core/session/authSlice';
import { getStore } from '@/core/state/store';
import { Toast } from '@/ui/overlays/Toast';

/** Where the user signs in again, by the request that was refused. The first match wins. */
function replaceByLogin(failedUrl: string) {
  if (failedUrl.includes('car/request/guest')) return routeActions.replace(GUEST, { screen: GUEST_LOGIN });
  if (failedUrl.includes('car/request')) {
    return routeActions.replace(AUTH, { screen: EMAIL_LOGIN, params: { routeName: ESTIMATE_LIST } });
  }
  return routeActions.replace(AUTH, { screen: EMAIL_LOGIN });
}

/** What was written here would be lost with the screen. */
const EDITORS = [COMMUNITY_WRITE, BEST_SHOT_WRITE, REVIEW_IMAGE];

/** An editor waits behind the login, as behind its own gate. Several refused uploads open one login. */
function openLoginOverEditor(): boolean {
  const { behind, signIn } = splitRootStack();
  const editor = EDITORS.find((name) => name === behind.at(-1)?.name);
  if (editor && signIn.length === 0) navigate(AUTH, { screen: EMAIL_LOGIN, params: { routeName: editor } });
  return !!editor;
}

/** What a 401 does: one reply ends the session for all features at once. A guest token stays. */
export function endSession(failedUrl: string): void {
  Toast.show('로그인을 해 주세요.');
  getStore().dispatch(handleCleanUpAction());
  if (!openLoginOverEditor()) navigationDispatch(replaceByLogin(failedUrl));
}
