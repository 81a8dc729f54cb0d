/** Returns the value as it is. Only browsers need to freeze it: phones also count a press if the button moves. */
export const useFrozenDuringPress = <Value>(value: Value): Value => value;
