export { useHasKeyboard as useKeyboardShown } from './visibleArea';

/** A browser keeps the focused field in view by itself, so no screen has to leave room. */
export const useKeyboardOverlap = (): number => 0;
