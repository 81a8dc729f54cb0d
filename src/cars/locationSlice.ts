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
  /** The regions in which a brand has centres. The region that a user chose is in `selectionList`. */
  cityData: {} as CenterList<CenterAreaRow>,
  cityErrorData: {} as LoadError,
  isDistrictDataFetching: false,
  districtData: {} as CenterList<CenterDistrictRow>,
  districtErrorData: {} as LoadError,
  isCenterDataFetching: false,
  centerData: {} as CenterList<CenterRow>,
  centerErrorData: {} as LoadError,
  isElectricLocationListFetching: false,
  /** Absent after a failed load. */
  electricLocationList: [] as ElectricLocation[] | undefined,
  electricLocationErrorData: {} as LoadError,
};

const centers = createLoadReducers<typeof initialState, CenterQuery>(initialState);
const regions = createLoadReducers<typeof initialState>({ ...initialState, electricLocationList: undefined });

/** A brand's showrooms and service centres, region by region, and the regions of the electric-car subsidy. */
export const locationSlice = createSlice({
  name: 'Location',
  initialState,
  reducers: {
    ...centers('CityData', ['isCityDataFetching', 'cityData', 'cityErrorData']),
    ...centers('DistrictData', ['isDistrictDataFetching', 'districtData', 'districtErrorData']),
    ...centers('CenterData', ['isCenterDataFetching', 'centerData', 'centerErrorData']),
    ...regions('ElectricLocationList', [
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

/** Users see the short name of a city, the servers expect the full one. */
export const getFullCityName = (list: readonly ElectricLocation[] | undefined, city?: string) =>
  list?.findLast((location) => location.city === city)?.city_full ?? '';
