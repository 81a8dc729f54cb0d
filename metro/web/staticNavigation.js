import { throwWhenUsed } from './leftOut';

export const createComponentForStaticNavigation = throwWhenUsed('createComponentForStaticNavigation');
export const createComponentForStaticNavigationDeprecated = createComponentForStaticNavigation;
export const createPathConfigForStaticNavigation = throwWhenUsed('createPathConfigForStaticNavigation');

/** React Navigation calls this when it creates a navigator, so it must not throw. The app never uses the result. */
export const createScreenFactory = () => throwWhenUsed('createScreen');
