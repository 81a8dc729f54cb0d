import { leaveWithoutConfirm } from '@/core/navigation/leaveGuard';
import { routeActions } from '@/core/navigation/navigation';
import { MAIN } from '@/core/navigation/routeNames';
import { useScreenNavigation } from '@/core/navigation/useRouteParams';

/**
 * Returns functions that close a form after it was sent, without a question about unsaved input. `closeFormAndCafe`
 * also closes the cafe's page below the form. They do nothing if the user has already left the form.
 */
export function useCloseForm() {
  const navigation = useScreenNavigation<'CafeCreate' | 'CafeReport'>();

  /** Closes `count` screens: the form, and those directly below it. */
  function closeScreens(count: number): void {
    if (!navigation.isFocused()) return;
    const rootNavigation = navigation.getParent();
    const hasScreenBelow = navigation.getState().index >= count;
    if (hasScreenBelow) {
      navigation.pop(count);
    } else if (rootNavigation?.canGoBack()) {
      rootNavigation.goBack();
    } else {
      // If a link has opened the app on this form, there is nothing below it. So open the home.
      rootNavigation?.dispatch(routeActions.replace(MAIN));
    }
  }

  return {
    closeForm: () => leaveWithoutConfirm(() => closeScreens(1)),
    closeFormAndCafe: () => leaveWithoutConfirm(() => closeScreens(2)),
  };
}
