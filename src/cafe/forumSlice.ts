import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { RequestFailure } from '@/core/api/requestFailure';
import type { LoadError } from '@/core/state/loadReducers';
import type { CommunityPostSummary, IdParam } from '@/posts/types';

import { FORUM_PERMISSION_TYPE, type CafeCreateForm, type CafeInfo } from './types';

/** A new value for one field of the form. */
export type FormChange = {
  [Field in keyof CafeCreateForm]: { target: Field; value: CafeCreateForm[Field] };
}[keyof CafeCreateForm];

const emptyForm: CafeCreateForm = {
  title: '',
  confirmedTitle: '',
  description: '',
  imagePath: '',
  uploadedImageId: 0,
  permission: FORUM_PERMISSION_TYPE.ALL,
};

const initialState = {
  isForumInfoDataFetching: false,
  isForumInfoDataFetched: false,
  forumInfoData: {} as Partial<CafeInfo>,
  forumInfoErrorData: {} as LoadError,

  isForumNoticeDataFetching: false,
  isForumNoticeDataFetched: false,
  /** Undefined if the cafe has no notice. */
  forumNoticeData: {} as Partial<CommunityPostSummary> | undefined,
  forumNoticeErrorData: {} as LoadError,

  createForm: emptyForm,
};

/** The cafe that is open, with its latest notice, and the form that creates or edits a cafe. */
export const forumSlice = createSlice({
  name: 'Forum',
  initialState,
  reducers: {
    handleForumInfoDataLoadAction: (state, { payload: id }: PayloadAction<IdParam>) => {
      // Remove the previous cafe and its notice at once. A request about it may still be running, and must not find it
      // here at the end.
      const isOtherCafe = state.forumInfoData.id !== Number(id);
      if (isOtherCafe) {
        state.forumInfoData = {};
        state.forumNoticeData = {};
      }
      state.isForumInfoDataFetching = true;
      state.forumInfoErrorData = null;
    },
    handleForumInfoDataSuccessAction: (state, { payload }: PayloadAction<Partial<CafeInfo>>) => {
      state.isForumInfoDataFetching = false;
      state.isForumInfoDataFetched = true;
      state.forumInfoData = payload;
    },
    handleForumInfoDataFailureAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.isForumInfoDataFetching = false;
      state.isForumInfoDataFetched = false;
      state.forumInfoData = {};
      state.forumInfoErrorData = payload;
    },

    handleForumNoticeDataLoadAction: (state, _: PayloadAction<IdParam>) => {
      state.isForumNoticeDataFetching = true;
      state.forumNoticeErrorData = null;
    },
    handleForumNoticeDataSuccessAction: (
      state,
      { payload }: PayloadAction<CommunityPostSummary | undefined>,
    ) => {
      state.isForumNoticeDataFetching = false;
      state.isForumNoticeDataFetched = true;
      state.forumNoticeData = payload;
    },
    handleForumNoticeDataFailureAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.isForumNoticeDataFetching = false;
      state.isForumNoticeDataFetched = false;
      // After a failed reload, the notice stays visible.
      state.forumNoticeErrorData = payload;
    },

    handleCreateFormChangeAction: (state, { payload }: PayloadAction<FormChange>) => {
      Object.assign(state.createForm, { [payload.target]: payload.value });
    },
    handleCreateFormCleanUpAction: (state) => {
      state.createForm = emptyForm;
    },

    handleForumDetailCleanUpAction: (state) => {
      state.isForumInfoDataFetched = false;
      state.isForumNoticeDataFetched = false;
      state.forumInfoData = {};
      state.forumNoticeData = {};
      state.forumInfoErrorData = {};
      state.forumNoticeErrorData = {};
    },
  },
});

export const {
  handleForumInfoDataLoadAction,
  handleForumInfoDataSuccessAction,
  handleForumNoticeDataLoadAction,
  handleForumNoticeDataSuccessAction,
  handleCreateFormChangeAction,
  handleCreateFormCleanUpAction,
  handleForumDetailCleanUpAction,
} = forumSlice.actions;
