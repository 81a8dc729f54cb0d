import { createContext } from 'react';

import type { MyCarPriceForm } from '@/core/navigation/routeParams';

import type { MyCarPriceRecord } from './types';

/** The data of one result screen, which `MyCarPriceProvider` provides to its sections. */
type MyCarPriceData = {
  /** One record for each grade (equipment level) that the car may have. Empty until the server has sent them. */
  carGrades: MyCarPriceRecord[];
  /** The grade that the screen shows. */
  currentCar: MyCarPriceRecord;
  setCurrentCar: (car: MyCarPriceRecord) => void;
  priceConverter: (won?: number | null) => string;
  changeToPriceUnit: (won: number) => number;
  /** Looks up the prices with changed inputs, such as another mileage. */
  fetchData: (changes: Partial<MyCarPriceForm>) => void;
  /**
   * 'known': a lookup has found prices, even if a later one has failed. 'none': the server knows no price for the car.
   */
  priceState: 'known' | 'loading' | 'none' | 'failed';
  /** Repeats the lookup with the same inputs. */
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
