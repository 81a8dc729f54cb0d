import { createContext } from 'react';

import type { MyCarPriceForm } from '@/core/navigation/routeParams';

import type { MyCarPriceRecord } from './types';

type MyCarPriceData = {
  /** Every grade of the last reply; none before the first. */
  carGrades: MyCarPriceRecord[];
  currentCar: MyCarPriceRecord;
  setCurrentCar: (car: MyCarPriceRecord) => void;
  priceConverter: (won?: number | null) => string;
  changeToPriceUnit: (won: number) => number;
  /** Takes over the inputs that are given. A change starts a new lookup. */
  fetchData: (changes: Partial<MyCarPriceForm>) => void;
  /** Whether there are prices to show: those of an earlier lookup stay while a newer one runs or fails. */
  priceState: 'known' | 'loading' | 'none' | 'failed';
  lookUpAgain: () => void;
};

export const MyCarPriceContext = createContext<MyCarPriceData>({
  carGrades: [],
  currentCar: {} as MyCarPriceRecord,
  setCurrentCar: () => undefined,
  priceConverter: () => '',
  changeToPriceUnit: () => 0,
  fetchData: () => undefined,
  priceState: 'loading',
  lookUpAgain: () => undefined,
});
