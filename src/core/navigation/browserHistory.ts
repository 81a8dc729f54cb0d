/** Phones have no browser history. In browsers `browserHistory.web.ts` takes the place of this file. */
export const noteRepeat = () => undefined;
export const afterSteps = (run: () => void): void => run();
