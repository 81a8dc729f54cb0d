import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

type RecommendState = { topicType?: number };

const initialState: RecommendState = {};

export const recommendSlice = createSlice({
  name: 'Recommend',
  initialState,
  reducers: {
    handleRelatedPostTopicTypeSet: (state, { payload }: PayloadAction<number>) => {
      state.topicType = payload;
    },
  },
});

export const { handleRelatedPostTopicTypeSet } = recommendSlice.actions;
