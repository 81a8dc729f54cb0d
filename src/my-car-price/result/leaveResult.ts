import { hasUnsavedInput, runAfterLeaving } from '@/core/navigation/leaveGuard';
import {
  getOpenScreens,
  navigate,
  navigationDispatch,
  navigationRef,
  routeActions,
} from '@/core/navigation/navigation';
import { CAR_PLATE_FORM, MAIN, RECOMMEND, TAB_RECOMMEND } from '@/core/navigation/routeNames';

/** From a result that a link or a push has opened. */
export const replaceByHome = () =>
  navigationDispatch(routeActions.replace(MAIN, { screen: TAB_RECOMMEND, params: { screen: RECOMMEND } }));

/** Whether a step back to that screen, or to the first one, would close what is being written. */
export function isWritingAbove(name?: string): boolean {
  const open = getOpenScreens();
  return open.slice(open.findLastIndex((screen) => screen.name === name) + 1).some(hasUnsavedInput);
}

/**
 * The plate form takes the place of the result, or what was begun in an open one goes on. Where nothing lies below, the
 * home does first.
 */
export function startOver(goesOn: boolean): void {
  const isBack = goesOn && !isWritingAbove(CAR_PLATE_FORM);
  if (navigationRef.canGoBack())
    navigationDispatch(routeActions[isBack ? 'popTo' : 'replace'](CAR_PLATE_FORM));
  else runAfterLeaving(() => navigate(CAR_PLATE_FORM), replaceByHome);
}
