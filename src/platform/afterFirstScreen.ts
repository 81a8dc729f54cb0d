const FIRST_SCREEN_DRAWN = 3000;

/** For SDKs that only watch: their scripts must not compete with the app's own for the network. */
export const afterFirstScreen = (load: () => void) => setTimeout(load, FIRST_SCREEN_DRAWN);
