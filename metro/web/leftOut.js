/**
 * Returns a function in place of a component or function that the web build doesn't contain. If the app renders or calls
 * it, it throws an error that says so.
 */
export const throwWhenUsed = (name) => () => {
  const failure = new Error(`${name} is left out of the web build: see metro/lighterOnWeb.js.`);
  failure.name = 'LeftOutOfWebBuildError';
  throw failure;
};
