import { createContext } from 'react';

/**
 * A screen calls this function when it begins or ends to show a page of another website. `RootNavigator` hides the bar
 * with the service's logo meanwhile.
 */
export const ForeignPageContext = createContext<(isShown: boolean) => void>(() => undefined);
