/** Milliseconds after which the first screen is usually visible. */
const FIRST_SCREEN_TIME = 3000;

/**
 * Calls `load` some seconds after the start. Use this for downloads that the first screen doesn't need, so that they
 * don't slow down the app's own download.
 */
export const afterFirstScreen = (load: () => void) => setTimeout(load, FIRST_SCREEN_TIME);
