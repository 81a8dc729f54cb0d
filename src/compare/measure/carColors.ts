import { Colors } from '@/core/theme';

/** Each of the two cars has its own colour, for example for its shape in the drawing. */
export const CAR_COLORS = { first: Colors.primary.blue_kavrin, second: Colors.base.black };
