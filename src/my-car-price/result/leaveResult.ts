import { hasUnsavedInput, runAfterLeaving } from '@/core/navigation/leaveGuard';
import {
  getOpenScreens,
  navigate,
  navigationDispatch,
  navigationRef,
  routeActions,
} from '@/core/navigation/navigation';
import { CAR_PLATE_FORM, MAIN, RECOMMEND, TAB_RECOMMEND } from '@/core/navigation/routeNames';

/** Replaces the result by the home screen. Used if a link or a push has opened the result as the only screen. */
export const replaceWithHome = () =>
  navigationDispatch(routeActions.replace(MAIN, { screen: TAB_RECOMMEND, params: { screen: RECOMMEND } }));

/** True if a screen above the plate form has unsaved input. Going back to the plate form would close that screen. */
function hasUnsavedInputAbovePlateForm(): boolean {
  const openScreens = getOpenScreens();
  const plateFormIndex = openScreens.findLastIndex(({ name }) => name === CAR_PLATE_FORM);
  const screensAbove = openScreens.slice(plateFormIndex + 1);
  return screensAbove.some(hasUnsavedInput);
}

/**
 * Closes the result of a lookup, and opens the form for the number plate of another car. If `canReuseOpenForm` is
 * false, the form is always new and empty.
 */
export function openPlateForm({ canReuseOpenForm }: { canReuseOpenForm: boolean }): void {
  const isOnlyScreen = !navigationRef.canGoBack();
  if (isOnlyScreen) {
    // Open the home screen first, so that the user can go back to it from the form.
    runAfterLeaving(() => navigate(CAR_PLATE_FORM), replaceWithHome);
    return;
  }
  if (canReuseOpenForm && !hasUnsavedInputAbovePlateForm()) {
    // Return to the form that is still open below the result. If there is none, `popTo` opens a new one.
    navigationDispatch(routeActions.popTo(CAR_PLATE_FORM));
  } else {
    navigationDispatch(routeActions.replace(CAR_PLATE_FORM));
  }
}
