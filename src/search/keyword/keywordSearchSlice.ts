import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

/**
 * Stores the last keyword for which the app has received suggestions. Analytics get this keyword when the user selects
 * a suggestion.
 */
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
