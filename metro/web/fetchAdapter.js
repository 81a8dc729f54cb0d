/** In browsers axios prefers XMLHttpRequest and never gets to "fetch". */
export const getFetch = () => null;
