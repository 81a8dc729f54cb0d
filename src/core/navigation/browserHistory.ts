/** Phones have no browser history. For browsers, the bundler uses `browserHistory.web.ts` instead of this file. */
export const noteRepeat = () => undefined;
export const afterSteps = (run: () => void): void => run();
