import { hasUnsavedInput } from '@/core/navigation/leaveGuard';
import { getOpenScreens, navigationRef } from '@/core/navigation/navigation';
import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { getDraftOwner } from '@/core/session/watchMember';
import { Popup } from '@/ui/overlays/Popup';

/**
 * Reloads the page. This would close a screen without an address, and open the home screen. So the browser first goes
 * back to a screen that has an address.
 */
function reloadPage(): void {
  // If a screen has no address, the browser shows the name of its route, which begins with a capital letter.
  const hasAddress = !/^\/[A-Z]/.test(location.pathname);
  if (hasAddress || !navigationRef.canGoBack()) return location.reload();
  // The browser needs a moment to go back. After that, this function checks the address again.
  addEventListener('popstate', reloadPage, { once: true });
  history.back();
}

/** True if a reload would delete what the user has entered on this screen. */
function wouldReloadDeleteInput(screen: ReturnType<typeof getOpenScreens>[number]): boolean {
  // The post editor saves a draft before the page closes, but only for members.
  const isSavedAsDraft = screen.name === COMMUNITY_WRITE && Boolean(getDraftOwner());
  return hasUnsavedInput(screen) && !isSavedAsDraft;
}

/**
 * Reloads the page after a script could not be loaded. A new release may have replaced the script, and the reloaded
 * page loads the new one. If the user would lose unsaved input, a popup asks first.
 */
export async function reloadForMissingScript(isUserWaiting: () => boolean): Promise<void> {
  // Without the server, a reload would replace the app by the browser's error page.
  const isServerReachable = await fetch('/', { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  );
  if (!isServerReachable || !isUserWaiting()) return; // The user may have left the screen meanwhile.
  const isInputAtRisk = getOpenScreens().some(wouldReloadDeleteInput);
  if (!isInputAtRisk) return reloadPage();
  Popup.show({
    title: '페이지를 새로고침하시겠습니까?',
    description: '입력하신 내용이 삭제됩니다.',
    leftButtonTitle: '취소',
    rightButtonTitle: '새로고침',
    rightButtonPressed: reloadPage,
  });
}
