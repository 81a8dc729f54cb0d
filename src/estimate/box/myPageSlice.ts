import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

type MyPageState = {
  /** False after the user has declined the recommended car, until the estimate box (the list of requests) closes. */
  isEstimatePopUpOpen: boolean;
  isRecommendOneClickLoading: boolean;
};

const initialState: MyPageState = { isEstimatePopUpOpen: true, isRecommendOneClickLoading: false };

export const myPageSlice = createSlice({
  name: 'MyPage',
  initialState,
  reducers: {
    handleEstimateRecommendPopupAction: (state, { payload }: PayloadAction<boolean>) => {
      state.isEstimatePopUpOpen = payload;
    },
    handleRecommendOneClickLoadAction: (state) => {
      state.isRecommendOneClickLoading = true;
    },
    /** Also dispatched when the request has failed. */
    handleRecommendOneClickSuccessAction: (state) => {
      state.isRecommendOneClickLoading = false;
    },
  },
});

export const {
  handleEstimateRecommendPopupAction,
  handleRecommendOneClickLoadAction,
  handleRecommendOneClickSuccessAction,
} = myPageSlice.actions;
