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
  /** There only after a lookup that failed with no earlier car to go on showing. */
  lookUpAgain?: () => void;
};

export const MyCarPriceContext = createContext<MyCarPriceData>({
  carGrades: [],
  currentCar: {} as MyCarPriceRecord,
  setCurrentCar: () => undefined,
  priceConverter: () => '',
  changeToPriceUnit: () => 0,
  fetchData: () => undefined,
});
