import { createSlice } from '@reduxjs/toolkit';

import { createLoadReducers, type LoadError } from '@/core/state/loadReducers';

import type {
  CenterAreaRow,
  CenterDistrictRow,
  CenterList,
  CenterQuery,
  CenterRow,
  ElectricLocation,
} from './types';

const initialState = {
  isCityDataFetching: false,
  /** The regions in which a brand has showrooms or service centres, for the user to choose from. */
  cityData: {} as CenterList<CenterAreaRow>,
  cityErrorData: {} as LoadError,
  isDistrictDataFetching: false,
  districtData: {} as CenterList<CenterDistrictRow>,
  districtErrorData: {} as LoadError,
  isCenterDataFetching: false,
  centerData: {} as CenterList<CenterRow>,
  centerErrorData: {} as LoadError,
  isElectricLocationListFetching: false,
  /** Undefined after a failed load. */
  electricLocationList: [] as ElectricLocation[] | undefined,
  electricLocationErrorData: {} as LoadError,
};

const createCenterReducers = createLoadReducers<typeof initialState, CenterQuery>(initialState);
const createRegionReducers = createLoadReducers<typeof initialState>({
  ...initialState,
  electricLocationList: undefined,
});

/** The showrooms and service centres of a brand, and the regions that pay a subsidy for electric cars. */
export const locationSlice = createSlice({
  name: 'Location',
  initialState,
  reducers: {
    ...createCenterReducers('CityData', ['isCityDataFetching', 'cityData', 'cityErrorData']),
    ...createCenterReducers('DistrictData', ['isDistrictDataFetching', 'districtData', 'districtErrorData']),
    ...createCenterReducers('CenterData', ['isCenterDataFetching', 'centerData', 'centerErrorData']),
    ...createRegionReducers('ElectricLocationList', [
      'isElectricLocationListFetching',
      'electricLocationList',
      'electricLocationErrorData',
    ]),
  },
});

export const {
  handleCityDataLoadAction,
  handleDistrictDataLoadAction,
  handleCenterDataLoadAction,
  handleElectricLocationListLoadAction,
} = locationSlice.actions;

/** Returns the full name of a city, which requests need. The app itself shows and stores the short name. */
export const getFullCityName = (list: readonly ElectricLocation[] | undefined, city?: string) =>
  list?.findLast((location) => location.city === city)?.city_full ?? '';
