import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

const initialState = {
  isGuestCheckShow: false,
  isNoticeDeleteAccountShow: false,
  isDeleteFail: false,
  isDeleteAccountShow: false,
};

type ModalFlag = keyof typeof initialState;

/** True for each modal of the account screens that is open. This is in the store, so that sagas can open the modals. */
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
