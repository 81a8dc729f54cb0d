import { leaveWithoutConfirm } from '@/core/navigation/leaveGuard';
import { routeActions } from '@/core/navigation/navigation';
import { MAIN } from '@/core/navigation/routeNames';
import { useScreenNavigation } from '@/core/navigation/useRouteParams';

/**
 * Returns functions that close a form after it was sent. They don't ask about unsaved input. `closeFormAndCafe` also
 * closes the page of the cafe, which is open below the form.
 */
export function useCloseForm() {
  const navigation = useScreenNavigation<'CafeCreate' | 'CafeReport'>();

  /** Closes the topmost screens, beginning with the form. */
  function closeScreens(count: number): void {
    const hasUserLeftForm = !navigation.isFocused();
    if (hasUserLeftForm) return;

    // The screens for cafes have a navigator of their own, inside the root navigator.
    const rootNavigation = navigation.getParent();
    const hasCafeScreenBelow = navigation.getState().index >= count;
    if (hasCafeScreenBelow) {
      navigation.pop(count);
    } else if (rootNavigation?.canGoBack()) {
      // Closes all cafe screens, and returns to the screen from which the user came.
      rootNavigation.goBack();
    } else {
      // If a link has opened the app on this form, there is no screen below. So open the home screen.
      rootNavigation?.dispatch(routeActions.replace(MAIN));
    }
  }

  return {
    closeForm: () => leaveWithoutConfirm(() => closeScreens(1)),
    closeFormAndCafe: () => leaveWithoutConfirm(() => closeScreens(2)),
  };
}
