/** Milliseconds. Normally the first screen is visible by then. */
const FIRST_SCREEN_TIME = 3000;

/**
 * For downloads that the first screen doesn't need: calls `load` some seconds after the start. An earlier download
 * would slow down the download of the app itself.
 */
export const afterFirstScreen = (load: () => void) => setTimeout(load, FIRST_SCREEN_TIME);
