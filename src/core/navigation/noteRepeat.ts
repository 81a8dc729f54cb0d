/** Only a browser has a history of its own. */
export const noteRepeat = () => undefined;
