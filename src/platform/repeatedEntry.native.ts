/** A phone has no history of its own. */
export const noteRepeat = () => undefined;
