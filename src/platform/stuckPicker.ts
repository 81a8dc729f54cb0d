/** Does nothing in browsers: only Android's photo picker can get stuck. */
export const restartIfPickerIsStuck = (): void => undefined;
