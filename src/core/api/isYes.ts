/** A flag in a reply. Servers write the same flag as true, 1, "Y" or "true", and its opposite as false, 0, "N" or "false". */
export type ServerFlag = boolean | number | string | null | undefined;

const YES: readonly ServerFlag[] = [true, 1, '1', 'Y', 'true'];

/** True if the flag is set. The text "N" would count as true in an `if`. */
export const isYes = (flag: ServerFlag) => YES.includes(flag);
