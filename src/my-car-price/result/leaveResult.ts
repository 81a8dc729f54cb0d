import { hasUnsavedInput, runAfterLeaving } from '@/core/navigation/leaveGuard';
import {
  getOpenScreens,
  navigate,
  navigationDispatch,
  navigationRef,
  routeActions,
} from '@/core/navigation/navigation';
import { CAR_PLATE_FORM, MAIN, RECOMMEND, TAB_RECOMMEND } from '@/core/navigation/routeNames';

/**
 * Replaces the result by the home screen. If a link or a push has opened the result, there is no screen to go back to.
 */
export const replaceWithHome = () =>
  navigationDispatch(routeActions.replace(MAIN, { screen: TAB_RECOMMEND, params: { screen: RECOMMEND } }));

/**
 * True if unsaved input would be lost when the app goes back to the screen with this name. Without a name, this is true
 * if any open screen has unsaved input.
 */
export function hasUnsavedInputAbove(screenName?: string): boolean {
  const openScreens = getOpenScreens();
  const index = openScreens.findLastIndex(({ name }) => name === screenName);
  return openScreens.slice(index + 1).some(hasUnsavedInput);
}

/**
 * Opens the plate form from the result. Normally an empty form replaces the result. If `canReuseOpenForm` is true and a
 * form is already open below the result, the user returns to that form, with everything that it contains.
 */
export function openPlateForm({ canReuseOpenForm }: { canReuseOpenForm: boolean }): void {
  if (!navigationRef.canGoBack()) {
    // The home screen replaces the result first, so that the user can go back from the form to the home screen.
    runAfterLeaving(() => navigate(CAR_PLATE_FORM), replaceWithHome);
    return;
  }
  // Without an open form, `popTo` does the same as `replace`.
  const shouldReuseOpenForm = canReuseOpenForm && !hasUnsavedInputAbove(CAR_PLATE_FORM);
  navigationDispatch(
    shouldReuseOpenForm ? routeActions.popTo(CAR_PLATE_FORM) : routeActions.replace(CAR_PLATE_FORM),
  );
}
