/*
 * Keeps the notice list with its loading flag and last error. A load only raises the flag, so the
 * former data and error stay until the outcome; a failure keeps the data too.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

/**
 * `isError` holds the payload of the failure, or null.
 */
type NoticeListState = { isLoading: boolean; data: unknown; isError: unknown };

const initialState: NoticeListState = { isLoading: false, data: null, isError: null };

export const noticeListSlice = createSlice({
  name: 'NoticeList',
  initialState,
  reducers: {
    handleNoticeListDataLoadAction: (state) => {
      state.isLoading = true;
    },
    handleNoticeListDataSuccessAction: (state, { payload }: PayloadAction<unknown>) => {
      state.data = payload;
      state.isLoading = false;
      state.isError = null;
    },
    handleNoticeListDataFailureAction: (state, { payload }: PayloadAction<unknown>) => {
      state.isError = payload;
      state.isLoading = false;
    },
  },
});
