/** Tells axios that it can't use `fetch`. In browsers axios sends all requests with XMLHttpRequest anyway. */
export const getFetch = () => null;
