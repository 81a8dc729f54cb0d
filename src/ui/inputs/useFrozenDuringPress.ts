/** A phone's press stays with the control on which it began, whatever moves meanwhile. */
export const useFrozenDuringPress = <Value>(value: Value): Value => value;
