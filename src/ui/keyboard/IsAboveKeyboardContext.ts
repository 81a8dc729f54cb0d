import { createContext } from 'react';

/** True inside a sheet or another overlay. These end above the keyboard, so their content needs no space for it. */
export const IsAboveKeyboardContext = createContext(false);
