import { createContext } from 'react';

/** True where everything ends above the keyboard already, as in a sheet. */
export const IsAboveKeyboardContext = createContext(false);
