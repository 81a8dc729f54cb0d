/** True while the effects of a newly opened screen run. The slice `breadCrumbs` gets the new screen only after them. */
export const screenChange = { areEffectsRunning: false };
