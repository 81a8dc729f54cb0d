/** A row keeps this much room for its actions, also before their script has come. */
export const ACTIONS_HEIGHT = 28;
