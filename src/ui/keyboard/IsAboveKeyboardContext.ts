import { createContext } from 'react';

/**
 * True inside a sheet or another overlay. Overlays end above the on-screen keyboard, so their content needs no space
 * for the keyboard.
 */
export const IsAboveKeyboardContext = createContext(false);
