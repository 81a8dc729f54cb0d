/**
 * Returns the value as it is. Only browsers need to freeze it: on phones, a press also counts if the button moves while
 * the finger is on it.
 */
export const useFrozenDuringPress = <Value>(value: Value): Value => value;
