import { createSlice } from '@reduxjs/toolkit';

import { createLoadReducers, type LoadError } from '@/core/state/loadReducers';

import type { CarBrand, CarGradeGroup, CarListQuery, CarModel, CarModelYear } from './types';

const initialState = {
  isBrandListFetching: false,
  brandList: [] as CarBrand[] | undefined,
  brandErrorData: {} as LoadError,
  isElectricBrandListFetching: false,
  electricBrandList: [] as CarBrand[] | undefined,
  electricBrandErrorData: {} as LoadError,
  // All pickers share these four: each holds what was loaded last.
  isCarBrandListFetching: false,
  carBrandList: [] as CarBrand[],
  carBrandErrorData: {} as LoadError,
  isCarModelListFetching: false,
  carModelList: [] as CarModel[],
  carModelErrorData: {} as LoadError,
  isCarYearListFetching: false,
  carYearList: [] as CarModelYear[],
  carYearErrorData: {} as LoadError,
  isCarGradeListFetching: false,
  carGradeList: [] as CarGradeGroup[],
  carGradeErrorData: {} as LoadError,
};

/** A whole list is absent after a failed load: the screens that find one empty ask for it again. */
const whole = createLoadReducers<typeof initialState>({
  ...initialState,
  brandList: undefined,
  electricBrandList: undefined,
});
const filtered = createLoadReducers<typeof initialState, CarListQuery>(initialState);

/** The catalogue, one level at a time. */
export const carSlice = createSlice({
  name: 'Car',
  initialState,
  reducers: {
    ...whole('BrandData', ['isBrandListFetching', 'brandList', 'brandErrorData']),
    ...whole('ElectricBrandData', [
      'isElectricBrandListFetching',
      'electricBrandList',
      'electricBrandErrorData',
    ]),
    ...filtered('CarBrandData', ['isCarBrandListFetching', 'carBrandList', 'carBrandErrorData']),
    ...filtered('CarModelData', ['isCarModelListFetching', 'carModelList', 'carModelErrorData']),
    ...filtered('CarYearData', ['isCarYearListFetching', 'carYearList', 'carYearErrorData']),
    ...filtered('CarGradeData', ['isCarGradeListFetching', 'carGradeList', 'carGradeErrorData']),
  },
});

export const {
  handleBrandDataLoadAction,
  handleElectricBrandDataLoadAction,
  handleCarBrandDataLoadAction,
  handleCarModelDataLoadAction,
  handleCarYearDataLoadAction,
  handleCarGradeDataLoadAction,
} = carSlice.actions;
