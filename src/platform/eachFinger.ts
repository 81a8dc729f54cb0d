/** Browsers hand out touches by themselves. */
export {};
