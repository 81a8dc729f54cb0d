const allSides = (margin: number) => ({ top: margin, left: margin, bottom: margin, right: margin });

/** Touchable area around a control beyond what is visible. */
export const hitSlop5 = allSides(5);
export const hitSlop10 = allSides(10);
export const hitSlop20 = allSides(20);
