import { Colors } from '@/core/theme';

/** Whatever stands for one of the two cars has its colour. */
export const CAR_COLORS = { first: Colors.primary.blue_kavrin, second: Colors.base.black };
