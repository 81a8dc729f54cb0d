import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

const initialState = {
  isGuestCheckShow: false,
  isNoticeDeleteAccountShow: false,
  isDeleteFail: false,
  isDeleteAccountShow: false,
};

type ModalFlag = keyof typeof initialState;

/** Which account modals show. It stands in the store so that a saga can raise what a screen renders. */
export const modalSlice = createSlice({
  name: 'Modal',
  initialState,
  reducers: {
    handleModalShowAction: (state, { payload }: PayloadAction<ModalFlag>) => {
      state[payload] = true;
    },
    handleModalCloseAction: (state, { payload }: PayloadAction<ModalFlag>) => {
      state[payload] = false;
    },
  },
});

export const { handleModalShowAction, handleModalCloseAction } = modalSlice.actions;
