export { useIsKeyboardOpen as useKeyboardShown } from './visibleArea';

/** Browsers scroll to the focused input by themselves, so screens need no space for the keyboard. */
export const useKeyboardOverlap = (): number => 0;
