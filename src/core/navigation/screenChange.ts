/**
 * True while the effects of a newly opened screen run for the first time. The slice `breadCrumbs` gets the new screen
 * only after these effects.
 */
export const screenChange = { areEffectsRunning: false };
