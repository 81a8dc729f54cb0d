import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

type CommunityDetailState = { communityDetailData: { id_user?: number } };

const initialState: CommunityDetailState = { communityDetailData: {} };

export const communityDetailSlice = createSlice({
  name: 'CommunityDetail',
  initialState,
  reducers: {
    /** The record of the open post. */
    handleCommunityDetailDataSetAction: (
      state,
      { payload }: PayloadAction<CommunityDetailState['communityDetailData']>,
    ) => {
      state.communityDetailData = payload;
    },
  },
});

export const { handleCommunityDetailDataSetAction } = communityDetailSlice.actions;
