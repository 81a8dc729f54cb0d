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

/** A missing field means that nothing is chosen. Restored drafts of posts may lack any field. */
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

/** Creates a reducer that replaces the field by the payload of the action. */
const createFieldReducer =
  <Name extends Field>(field: Name) =>
  (state: SelectionListState, { payload }: PayloadAction<Selections[Name]>) => {
    state[field] = payload;
  };

/**
 * What the user has chosen in pickers. A picker writes its result here, and the screen that opened it reads the result.
 */
export const selectionListSlice = createSlice({
  name: 'SelectionList',
  initialState: noSelections,
  reducers: {
    handleCarDataSetAction: createFieldReducer('carData'),
    handleCarTagDataSetAction: (state, { payload }: PayloadAction<CarTags>) => {
      state.carTagData = { ...state.carTagData, ...payload };
    },
    handleCarTagDataCloseAction: (state, { payload }: PayloadAction<number>) => {
      delete state.carTagData?.[payload];
    },
    handleConsultingCarDataSetAction: createFieldReducer('consultingCarData'),
    handleCarComparisonDataSetAction: (state, { payload }: PayloadAction<VsPair>) => {
      state.carComparisonData = { ...state.carComparisonData, ...payload };
    },
    handleCarComparisonDataResetAction: (state, { payload }: PayloadAction<keyof VsPair>) => {
      state.carComparisonData = { ...state.carComparisonData, [payload]: {} };
    },
    handleProductCategoryDataSetAction: createFieldReducer('productCategoryData'),
    handleShowroomDataSetAction: createFieldReducer('showroomData'),
    handleServiceCenterDataSetAction: createFieldReducer('serviceCenterData'),
    handleCityDataSetAction: createFieldReducer('cityData'),
    handleBrandSearchCityDataSetAction: createFieldReducer('brandSearchCityData'),
    setPriceRangeBuyType: (state, { payload }: PayloadAction<{ key: PriceRange; data: BuyType }>) => {
      state.buyType = { ...state.buyType, [payload.key]: payload.data };
    },
    handleBuyTypeDataResetAction: (state) => {
      state.buyType = noSelections.buyType;
    },
    handleSelectionDataResetAction: (state, { payload }: PayloadAction<Field>) => {
      state[payload] = {};
    },
    /** Empties the fields of the post editor. The three fields that stay belong to other screens. */
    handleSelectionListStoreResetAction: ({ buyType, cityData, brandSearchCityData }) => ({
      ...noSelections,
      buyType,
      cityData,
      brandSearchCityData,
    }),
    /** Replaces all fields by those of a stored draft. Fields that this slice doesn't know are ignored. */
    handleSelectionDataTempSetAction: (
      state,
      { payload: draft }: PayloadAction<SelectionListState | null | undefined>,
    ) => {
      if (!draft) return state;
      const knownFields = Object.keys(noSelections) as Field[];
      const draftFields = knownFields.filter((field) => draft[field]);
      return Object.fromEntries(draftFields.map((field) => [field, draft[field]]));
    },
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
