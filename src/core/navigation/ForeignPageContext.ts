import { createContext } from 'react';

/**
 * A function of `RootNavigator`. A screen calls it to say if it shows a page of another company's website: the bar with the
 * service's logo is then hidden.
 */
export const ForeignPageContext = createContext<(isShown: boolean) => void>(() => undefined);
