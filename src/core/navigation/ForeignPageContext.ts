import { createContext } from 'react';

/**
 * A function that a screen calls when it begins or ends to show a page of another website. `RootNavigator` provides it,
 * and hides the bar with the service's logo meanwhile.
 */
export const ForeignPageContext = createContext<(isShown: boolean) => void>(() => undefined);
