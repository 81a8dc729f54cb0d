import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

const initialState = {
  isGuestCheckShow: false,
  isNoticeDeleteAccountShow: false,
  isDeleteFail: false,
  isDeleteAccountShow: false,
};

type ModalFlag = keyof typeof initialState;

/** Which modals of the account screens are open. This is in the store, so that sagas can open the modals, too. */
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
