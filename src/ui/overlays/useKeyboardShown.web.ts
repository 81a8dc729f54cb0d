export { useHasKeyboard as useKeyboardShown } from './visibleArea';
