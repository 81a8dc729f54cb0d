import { useAppSelector } from '@/core/state/store';

/** Whether the search tab begins with the brands. Otherwise the keyword search stands in their place. */
export const useHasBrandLanding = () =>
  useAppSelector(({ orvik }) => orvik.variable.search?.landing?.test === 'A');
