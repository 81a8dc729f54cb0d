import { hasUnsavedInput } from '@/core/navigation/leaveGuard';
import { getOpenScreens, navigationRef } from '@/core/navigation/navigation';
import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { getContentOwner } from '@/core/session/watchMember';
import { Popup } from '@/ui/overlays/Popup';

/**
 * Screens without an address of their own show the names of their routes there, and a reload would lead home. So the
 * browser first goes back to one that has an address.
 */
function reload(): void {
  if (!/^\/[A-Z]/.test(location.pathname) || !navigationRef.canGoBack()) return location.reload();
  addEventListener('popstate', reload, { once: true });
  history.back();
}

/** What a member has in the post editor, is saved as the page goes. */
const loses = (screen: ReturnType<typeof getOpenScreens>[number]) =>
  hasUnsavedInput(screen) && !(screen.name === COMMUNITY_WRITE && getContentOwner());

/**
 * A page knows only the scripts of its own release. Loaded anew it knows the present ones, but loses what is being written.
 * On a dead line it would end as the browser's own error page.
 */
export async function reloadForMissingScript(isAwaited: () => boolean): Promise<void> {
  const isHostThere = await fetch('/', { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  );
  if (!isHostThere || !isAwaited()) return;
  if (!getOpenScreens().some(loses)) return reload();
  Popup.show({
    title: '페이지를 새로 불러올까요?',
    description: '입력하신 내용이 삭제됩니다.',
    leftButtonTitle: '취소',
    rightButtonTitle: '새로 불러오기',
    rightButtonPressed: reload,
  });
}
