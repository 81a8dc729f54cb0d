import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

/** A car chosen down to its grade. */
export type CarSelection = {
  brand?: string;
  model?: string;
  grade?: string;
  year?: string | number;
  gradeId?: string | number;
};

/** One car of a comparison pair. */
export type VsCar = CarSelection & {
  image?: string;
  price?: string | number;
  status?: number;
  rating?: string | number;
  discountRate?: string | number;
};

type VsPair = { carOne?: VsCar; carTwo?: VsCar };
type SelectionListState = { carData: CarSelection; carComparisonData: VsPair };

const initialState: SelectionListState = { carData: {}, carComparisonData: {} };

/** What the pickers wrote last. Whoever opened a picker reads its result here. */
export const selectionListSlice = createSlice({
  name: 'SelectionList',
  initialState,
  reducers: {
    handleCarDataSetAction: (state, { payload }: PayloadAction<CarSelection>) => {
      state.carData = payload;
    },
    handleCarComparisonDataSetAction: (state, { payload }: PayloadAction<VsPair>) => {
      Object.assign(state.carComparisonData, payload);
    },
  },
});

export const { handleCarDataSetAction, handleCarComparisonDataSetAction } = selectionListSlice.actions;
