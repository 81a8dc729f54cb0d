/** Stands for a component that the web build does not contain, and says so when somebody renders it. */
export const leftOut = (name) => () => {
  const failure = new Error(`${name} is left out of the web build: see metro/lighterOnWeb.js.`);
  failure.name = 'LeftOutOfWebBuildError';
  throw failure;
};
