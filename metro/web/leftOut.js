/**
 * Returns a substitute for a component or function that the web build leaves out. If the app renders or calls the
 * substitute, an error names what is missing.
 */
export const throwWhenUsed = (name) => () => {
  const failure = new Error(`${name} is left out of the web build: see metro/lighterOnWeb.js.`);
  failure.name = 'LeftOutOfWebBuildError';
  throw failure;
};
