import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { BUY_TYPES, PRICE_RANGES, type BuyType, type PriceRange } from './buyTypes';
import type {
  CarSelection,
  CarTags,
  CenterSelection,
  ProductCategorySelection,
  RegionSelection,
  VsPair,
} from './types';

type Selections = {
  carData: CarSelection;
  buyType: Partial<Record<PriceRange, BuyType>>;
  carTagData: CarTags;
  consultingCarData: CarSelection;
  carComparisonData: VsPair;
  productCategoryData: ProductCategorySelection;
  showroomData: CenterSelection;
  serviceCenterData: CenterSelection;
  cityData: RegionSelection;
  brandSearchCityData: RegionSelection;
};

/** A restored draft may lack any field: readers take an absent one like an empty one. */
export type SelectionListState = Partial<Selections>;

type Field = keyof Selections;

export const noSelections: SelectionListState = {
  carData: {},
  buyType: Object.fromEntries(Object.values(PRICE_RANGES).map((range) => [range, BUY_TYPES.RENT])),
  carTagData: {},
  consultingCarData: {},
  carComparisonData: {},
  productCategoryData: {},
  showroomData: {},
  serviceCenterData: {},
  cityData: {},
  brandSearchCityData: {},
} satisfies Selections;

const replace =
  <Name extends Field>(field: Name) =>
  (state: SelectionListState, { payload }: PayloadAction<Selections[Name]>) => {
    state[field] = payload;
  };

/** What the pickers wrote last. Whoever opened a picker reads its result here. */
export const selectionListSlice = createSlice({
  name: 'SelectionList',
  initialState: noSelections,
  reducers: {
    handleCarDataSetAction: replace('carData'),
    handleCarTagDataSetAction: (state, { payload }: PayloadAction<CarTags>) => {
      state.carTagData = { ...state.carTagData, ...payload };
    },
    handleCarTagDataCloseAction: (state, { payload }: PayloadAction<number>) => {
      delete state.carTagData?.[payload];
    },
    handleConsultingCarDataSetAction: replace('consultingCarData'),
    handleCarComparisonDataSetAction: (state, { payload }: PayloadAction<VsPair>) => {
      state.carComparisonData = { ...state.carComparisonData, ...payload };
    },
    handleCarComparisonDataResetAction: (state, { payload }: PayloadAction<keyof VsPair>) => {
      state.carComparisonData = { ...state.carComparisonData, [payload]: {} };
    },
    handleProductCategoryDataSetAction: replace('productCategoryData'),
    handleShowroomDataSetAction: replace('showroomData'),
    handleServiceCenterDataSetAction: replace('serviceCenterData'),
    handleCityDataSetAction: replace('cityData'),
    handleBrandSearchCityDataSetAction: replace('brandSearchCityData'),
    setPriceRangeBuyType: (state, { payload }: PayloadAction<{ key: PriceRange; data: BuyType }>) => {
      state.buyType = { ...state.buyType, [payload.key]: payload.data };
    },
    handleBuyTypeDataResetAction: (state) => {
      state.buyType = noSelections.buyType;
    },
    handleSelectionDataResetAction: (state, { payload }: PayloadAction<Field>) => {
      state[payload] = {};
    },
    /** Ends the editing of a post. What other screens own stays. */
    handleSelectionListStoreResetAction: ({ buyType, cityData, brandSearchCityData }) => ({
      ...noSelections,
      buyType,
      cityData,
      brandSearchCityData,
    }),
    /** Restores a draft. Members that are no field of the slice are left out. */
    handleSelectionDataTempSetAction: (
      state,
      { payload }: PayloadAction<SelectionListState | null | undefined>,
    ) =>
      payload
        ? Object.fromEntries(
            (Object.keys(noSelections) as Field[])
              .filter((field) => payload[field])
              .map((field) => [field, payload[field]]),
          )
        : state,
  },
});

export const {
  handleCarDataSetAction,
  handleCarTagDataSetAction,
  handleCarTagDataCloseAction,
  handleConsultingCarDataSetAction,
  handleCarComparisonDataSetAction,
  handleCarComparisonDataResetAction,
  handleProductCategoryDataSetAction,
  handleShowroomDataSetAction,
  handleServiceCenterDataSetAction,
  handleCityDataSetAction,
  handleBrandSearchCityDataSetAction,
  setPriceRangeBuyType,
  handleBuyTypeDataResetAction,
  handleSelectionDataResetAction,
  handleSelectionListStoreResetAction,
  handleSelectionDataTempSetAction,
} = selectionListSlice.actions;
