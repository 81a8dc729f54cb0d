import { hasUnsavedInput, runAfterLeaving } from '@/core/navigation/leaveGuard';
import {
  getOpenScreens,
  navigate,
  navigationDispatch,
  navigationRef,
  routeActions,
} from '@/core/navigation/navigation';
import { CAR_PLATE_FORM, MAIN, RECOMMEND, TAB_RECOMMEND } from '@/core/navigation/routeNames';

/** Replaces the result by the home screen. For a result that a link or a push has opened as the only screen. */
export const replaceWithHome = () =>
  navigationDispatch(routeActions.replace(MAIN, { screen: TAB_RECOMMEND, params: { screen: RECOMMEND } }));

/** True if going back to the plate form would close a screen with unsaved input. */
function hasUnsavedInputAbovePlateForm(): boolean {
  const openScreens = getOpenScreens();
  const plateFormIndex = openScreens.findLastIndex(({ name }) => name === CAR_PLATE_FORM);
  const screensAbove = openScreens.slice(plateFormIndex + 1);
  return screensAbove.some(hasUnsavedInput);
}

/**
 * Closes the result, and opens the plate form. With `canReuseOpenForm`, returns to a form that is still open below the
 * result, if there is one. Otherwise the form is new and empty.
 */
export function openPlateForm({ canReuseOpenForm }: { canReuseOpenForm: boolean }): void {
  const isOnlyScreen = !navigationRef.canGoBack();
  if (isOnlyScreen) {
    // Open the home screen first, so that the user can go back to it from the form.
    runAfterLeaving(() => navigate(CAR_PLATE_FORM), replaceWithHome);
    return;
  }
  if (canReuseOpenForm && !hasUnsavedInputAbovePlateForm()) {
    // If no form is open, `popTo` replaces the result by a new form.
    navigationDispatch(routeActions.popTo(CAR_PLATE_FORM));
  } else {
    navigationDispatch(routeActions.replace(CAR_PLATE_FORM));
  }
}
