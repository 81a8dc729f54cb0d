import { createContext } from 'react';

/** Tells the frame around the screens whether a page of others is in front: the service's logo doesn't stand above it. */
export const ForeignPageContext = createContext<(isInFront: boolean) => void>(() => undefined);
