import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

/** The keyword for which the app has received suggestions last. Analytics get it when the user selects a suggestion. */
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
