import { useAppSelector } from '@/core/state/store';

/** True if the first page of the search tab shows the brands. Otherwise it is the keyword search. */
export const useHasBrandLanding = () =>
  useAppSelector(({ orvik }) => orvik.variable.search?.landing?.test === 'A');
