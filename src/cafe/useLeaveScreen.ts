import { leaveWithoutConfirm } from '@/core/navigation/leaveGuard';
import { routeActions } from '@/core/navigation/navigation';
import { MAIN } from '@/core/navigation/routeNames';
import { useScreenNavigation } from '@/core/navigation/useRouteParams';

/**
 * For the forms that open above a cafe's page. The returned functions close the form after it was sent, without asking
 * about unsaved input. They do nothing if the user has left the form in the meantime.
 */
export function useLeaveScreen() {
  const navigation = useScreenNavigation<'CafeCreate' | 'CafeReport'>();

  function closeScreens(count: number): void {
    if (!navigation.isFocused()) return;
    const rootNavigation = navigation.getParent();
    const hasScreenBelow = navigation.getState().index >= count;
    if (hasScreenBelow) {
      navigation.pop(count);
    } else if (rootNavigation?.canGoBack()) {
      rootNavigation.goBack();
    } else {
      // A link has opened the app on these screens. There is no screen below them, so open the home.
      rootNavigation?.dispatch(routeActions.replace(MAIN));
    }
  }

  return {
    closeForm: () => leaveWithoutConfirm(() => closeScreens(1)),
    closeFormAndCafe: () => leaveWithoutConfirm(() => closeScreens(2)),
  };
}
