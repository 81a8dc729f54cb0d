import { throwWhenUsed } from './leftOut';

// The app doesn't use this component.
export default throwWhenUsed('Animated.SectionList');
