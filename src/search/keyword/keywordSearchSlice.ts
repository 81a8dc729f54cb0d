import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

/** The keyword that the shown suggestions answer. A pick reports it. */
export const keywordSearchSlice = createSlice({
  name: 'KeywordSearch',
  initialState: { keyword: '' },
  reducers: {
    handleKeywordSetAction: (state, { payload }: PayloadAction<string>) => {
      state.keyword = payload;
    },
  },
});

export const { handleKeywordSetAction } = keywordSearchSlice.actions;
