/** The height of the buttons under a car. A row reserves this space while the script of the buttons loads. */
export const ACTIONS_HEIGHT = 28;
