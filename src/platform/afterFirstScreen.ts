/** Milliseconds. Normally the first screen is visible by then. */
const FIRST_SCREEN_TIME = 3000;

/** Delays downloads that the first screen doesn't need, so that they don't slow down those that it does need. */
export const afterFirstScreen = (load: () => void) => setTimeout(load, FIRST_SCREEN_TIME);
