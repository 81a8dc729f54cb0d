import { settings } from '@/core/config/settings';
import type { MyCarPriceForm } from '@/core/navigation/routeParams';

import type { MyCarPriceRecord } from './types';

/** The placeholder car that is shown until the first reply. */
export const dummyData: [MyCarPriceRecord] = [
  {
    id: 1000,
    licensePlate: '000가0000',
    userName: '카브린',
    viewYear: 2022,
    viewMonth: 5,
    brand: '차량',
    modelRepr: '카브린',
    model: '조회중...',
    grade: '차량 등급',
    newCarPrice: 0,
    priceBefore6m: 0,
    priceMin: 0,
    priceAvg: 0,
    priceMax: 0,
    priceAfter6m: 0,
    priceAfter1y: 0,
    priceAfter2y: 0,
    priceAfter3y: 0,
    firstRegisterYear: 2017,
    firstRegisterMonth: 5,
    firstRegisterFull: '2000-01-01',
    displacement: 0,
    fuelCode: '연료 코드',
    fuelCodeKR: '연료',
    driveDistance: 0,
    imageUrl: settings.myCarPrice.dummyPicture,
    colorCodeKr: '유색',
  },
];

/** Creates the record that is shown if the lookup has found no prices. It contains only what the user has typed. */
export const createCarWithoutPrices = (licensePlate: string, mileage: string): MyCarPriceRecord => ({
  ...dummyData[0], // Its brand is "차량", so the title is "차량 조회 실패".
  licensePlate,
  driveDistance: mileage ? Number(mileage) : NaN,
  model: '조회 실패',
  grade: '',
  userName: '',
  firstRegisterFull: '',
  fuelCodeKR: '',
  displacement: NaN,
});

const isMyCarPrice = (value: unknown): value is MyCarPriceRecord =>
  Boolean((value as Partial<MyCarPriceRecord> | null | undefined)?.id);

export const isMyCarPrices = (value: unknown): value is MyCarPriceRecord[] =>
  Array.isArray(value) && value.every(isMyCarPrice);

export const isForm = (value: unknown): value is MyCarPriceForm =>
  Boolean((value as Partial<MyCarPriceForm> | null | undefined)?.licensePlate);
