/** Nothing to do in browsers: they don't use React Native's own event dispatching. */
export {};
