import { throwWhenUsed } from './leftOut';

export const createSelector = throwWhenUsed('createSelector');
export const lruMemoize = throwWhenUsed('lruMemoize');
export const weakMapMemoize = throwWhenUsed('weakMapMemoize');

/** Redux Toolkit calls this when its module runs, so it must not throw. The app never uses the result. */
export const createSelectorCreator = () => createSelector;
