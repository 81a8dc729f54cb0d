/** Only a browser has a history of its own. */
export const noteRepeat = () => undefined;
export const afterSteps = (run: () => void): void => run();
