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
  // All car pickers share the four lists below. Each list contains what any of the pickers has loaded last.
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

/** Creates the reducers for `brandList` and `electricBrandList`, which the search filters show. */
const createAllBrandsReducers = createLoadReducers<typeof initialState>({
  ...initialState,
  // A failed load sets the list to undefined. If it were empty, the filters would load it again by themselves.
  brandList: undefined,
  electricBrandList: undefined,
});
/** Creates the reducers for the lists of the car pickers. The action that starts a load contains a filter. */
const createPickerListReducers = createLoadReducers<typeof initialState, CarListQuery>(initialState);

/** The car catalogue: brands, models, model years and grades. */
export const carSlice = createSlice({
  name: 'Car',
  initialState,
  reducers: {
    ...createAllBrandsReducers('BrandData', ['isBrandListFetching', 'brandList', 'brandErrorData']),
    ...createAllBrandsReducers('ElectricBrandData', [
      'isElectricBrandListFetching',
      'electricBrandList',
      'electricBrandErrorData',
    ]),
    ...createPickerListReducers('CarBrandData', [
      'isCarBrandListFetching',
      'carBrandList',
      'carBrandErrorData',
    ]),
    ...createPickerListReducers('CarModelData', [
      'isCarModelListFetching',
      'carModelList',
      'carModelErrorData',
    ]),
    ...createPickerListReducers('CarYearData', ['isCarYearListFetching', 'carYearList', 'carYearErrorData']),
    ...createPickerListReducers('CarGradeData', [
      'isCarGradeListFetching',
      'carGradeList',
      'carGradeErrorData',
    ]),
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
