import { useScreenSize } from './useScreenSize';

const NARROWEST_PHONE = 320;

/** Only a page that its reader has enlarged is narrower than any phone. What stands side by side then stacks up. */
export const useIsNarrow = (): boolean => useScreenSize().width < NARROWEST_PHONE;
