import { leftOut } from './leftOut';

export const createComponentForStaticNavigation = leftOut('createComponentForStaticNavigation');
export const createComponentForStaticNavigationDeprecated = createComponentForStaticNavigation;
export const createPathConfigForStaticNavigation = leftOut('createPathConfigForStaticNavigation');

/** The navigators call this as they start. */
export const createScreenFactory = () => leftOut('createScreen');
