import { leftOut } from './leftOut';

export const createSelector = leftOut('createSelector');
export const lruMemoize = leftOut('lruMemoize');
export const weakMapMemoize = leftOut('weakMapMemoize');

/** Redux Toolkit calls this as it starts, for selectors that the app never makes. */
export const createSelectorCreator = () => createSelector;
