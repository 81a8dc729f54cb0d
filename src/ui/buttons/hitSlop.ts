export const onAllSides = (margin: number) => ({ top: margin, left: margin, bottom: margin, right: margin });

/** Values for the prop `hitSlop`: a control also reacts to touches up to 5, 10 or 20 points outside its edges. */
export const hitSlop5 = onAllSides(5);
export const hitSlop10 = onAllSides(10);
export const hitSlop20 = onAllSides(20);
