/** Milliseconds. Normally the first screen is visible by then. */
const FIRST_SCREEN_TIME = 3000;

/** Starts a download that the first screen doesn't need. Before, it would slow down the download of the app itself. */
export const afterFirstScreen = (load: () => void) => setTimeout(load, FIRST_SCREEN_TIME);
