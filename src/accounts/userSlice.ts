/*
 * Keeps the state of the account forms, the member's bookmarked cars and the preview of
 * interesting cars. The reducers only record what happens: `userSaga` reacts to the request and
 * load actions, calls the server, and dispatches a success or failure action with the outcome.
 * Reducers run before the sagas see an action, so the flags for running requests are already set
 * when a saga starts. A change of member resets everything except the current route.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { CarListItem } from '@/cars/list/types';
import type { RequestFailure } from '@/core/api/requestFailure';
import { memberChangeAction } from '@/core/session/authSlice';

import { EMPTY_PROFILE } from './profile/emptyProfile';
import type { Gender } from './profileLabels';
import type { InterestedCarPreview, PasswordChange, ProfileChange } from './userApi';

/**
 * The account form as the member sees it. Choices have a value for the server and a label for the
 * screen, such as "광주광역시" and "광주". The phone number is missing here, because
 * `authenticatePhoneSlice` holds it.
 */
export type AccountEditForm = {
  isNotDuplicateEmail: boolean;
  email: string;
  /** The current password, which the member has to type to change it. */
  password: string;
  name: string;
  /** True if the duplicate check has found that nobody else has this nickname. */
  isNotDuplicateNickname: boolean;
  nickname: string;
  /** The year of birth. If it is missing, the birth date is not sent to the server. */
  birth: { value?: string };
  gender: { value: Gender; label: string };
  residence: { value: string; label: string };
  /**
   * An empty string means that nothing is chosen. A stored count of 0 also becomes an empty
   * string, while -1 is a choice of its own.
   */
  buyCount: { value: number | ''; label: string };
};

/**
 * The message that belongs to a field, or false if the field has no error.
 */
type FormErrors = Record<'nickname' | 'password' | 'name', string | false>;
/**
 * Partial, so that an empty object can stand for "no failure".
 */
type Failure = Partial<RequestFailure>;
/**
 * `state` is the HTTP status of the refusal. It is undefined if the request failed without a
 * refusal from the server.
 */
type DeleteRefusal = { state?: number; error_code?: number | null };
type InterestReply = { interest?: InterestedCarPreview | null };

/**
 * Also assigned again when the form closes. Immer copies a draft on its first change, so later
 * edits do not alter this object.
 */
const emptyForm: AccountEditForm = {
  isNotDuplicateEmail: false,
  email: '',
  password: '',
  ...EMPTY_PROFILE,
};

const noErrors: FormErrors = { nickname: false, password: false, name: false };

const initialState = {
  user: emptyForm,
  error: noErrors,
  isUserInfoDataFetching: false,
  /** True once the member's profile was loaded into the form. */
  isUserInfoDataFetched: false,
  /** The profile as it was last loaded or sent. If the form differs from it, the form has unsaved changes. */
  loadedProfile: undefined as ProfileChange | undefined,
  /** All profiles that the member has saved on this device, and the one before them. The latest one comes last. */
  savedProfiles: [] as ProfileChange[],
  userInfoErrorData: {} as Failure,
  isUserInfoModifying: false,
  userInfoModifyErrorData: {} as Failure,
  isUserInfoDeleting: false,
  userInfoDeleteErrorData: {} as DeleteRefusal,
  /** The name of the topmost route of the root navigator. */
  currentRoute: '',
  isBookmarkedCarDataRequesting: false,
  bookmarkedCarData: [] as CarListItem[],
  bookmarkedCarErrorData: {} as Failure | null,
  isInterestedCarPreviewDataFetching: false,
  interestedCarPreviewData: {} as InterestReply,
  interestedCarPreviewErrorData: {} as Failure | null,
};

type UserState = typeof initialState;

/**
 * Shared by the password change and the profile save. Both use the same flag, and `loadProfile` in
 * `userSaga` waits for as long as it is true.
 */
function startModifying(state: UserState): void {
  state.isUserInfoModifying = true;
  state.userInfoModifyErrorData = {};
}

/**
 * `saveProfile` adds to `savedProfiles` before it dispatches its success action. So a load that
 * has waited for this flag finds the new profile there.
 */
function endModifying(state: UserState): void {
  state.isUserInfoModifying = false;
}

/**
 * The failure stays in the store after the form closes, until the next change starts or the member
 * changes.
 */
function failModifying(state: UserState, { payload }: PayloadAction<RequestFailure>): void {
  state.userInfoModifyErrorData = payload;
  state.isUserInfoModifying = false;
}

export const userSlice = createSlice({
  name: 'User',
  initialState,
  reducers: {
    // Overwrites only the fields in the payload. `userSaga` watches this action too: an empty
    // `password` cancels a running password check, and any `nickname` cancels a running nickname
    // check.
    setModifyUserAction: (state, { payload }: PayloadAction<Partial<AccountEditForm>>) => {
      Object.assign(state.user, payload);
    },
    setModifyErrorAction: (state, { payload }: PayloadAction<Partial<FormErrors>>) => {
      Object.assign(state.error, payload);
    },
    // Leaves `isUserInfoModifying` and `savedProfiles` alone, because a save goes on after the
    // form has closed, and the next load needs both.
    clearModifyUserAction: (state) => {
      state.user = emptyForm;
      state.error = noErrors;
      // The form has closed. If the profile is still loading, `userSaga` cancels the request.
      state.isUserInfoDataFetching = false;
      state.isUserInfoDataFetched = false;
      // `saveProfile` takes an empty `loadedProfile` as the sign that the form has closed. After a
      // failure it then does not put the earlier profile back.
      state.loadedProfile = undefined;
      state.userInfoErrorData = {};
    },

    handleUserInfoDataLoadAction: (state) => {
      state.isUserInfoDataFetching = true;
      state.userInfoErrorData = {};
    },
    // Merges the profile into the form, so fields that the payload lacks keep their values.
    handleUserInfoDataSuccessAction: (state, { payload }: PayloadAction<Partial<AccountEditForm>>) => {
      Object.assign(state.user, payload);
      state.isUserInfoDataFetching = false;
      state.isUserInfoDataFetched = true;
    },
    // Set after a load, and again when a save starts. If the save fails while the form is open,
    // the earlier profile returns, and the member's changes count as unsaved again.
    setLoadedProfileAction: (state, { payload }: PayloadAction<ProfileChange | undefined>) => {
      state.loadedProfile = payload;
    },
    // The order matters, because `userSaga` takes the last entry as the latest profile. If profile
    // A was loaded and B is saved, the payload is A, B. Saving C next adds B, C, which gives A, B,
    // B, C.
    addSavedProfilesAction: (state, { payload }: PayloadAction<ProfileChange[]>) => {
      state.savedProfiles.push(...payload);
    },
    handleUserInfoDataFailureAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.userInfoErrorData = payload;
      state.isUserInfoDataFetching = false;
    },

    // Changes nothing in the store. The action only carries the typed password to `userSaga`.
    handleVerifyPasswordRequestAction: (state, _: PayloadAction<{ password: string }>) => state,
    handleVerifyPasswordSuccessAction: (state) => {
      state.error.password = false;
    },
    handleVerifyPasswordFailureAction: (
      state,
      { payload }: PayloadAction<{ password: string } | RequestFailure>,
    ) => {
      // Only a wrong password comes with a message for the field. After other refusals the payload
      // is a request failure, and the field keeps its present state.
      if ('password' in payload) state.error.password = payload.password;
    },

    // The payload is left out of the state on purpose of the saga alone: neither password is
    // stored here.
    handleModifyPasswordRequestAction: (state, _: PayloadAction<PasswordChange>) => startModifying(state),
    handleModifyPasswordSuccessAction: endModifying,
    handleModifyPasswordFailureAction: failModifying,

    handleDuplicateNicknameRequestAction: (state, _: PayloadAction<{ nickname: string }>) => state,
    handleDuplicateNicknameSuccessAction: (state) => {
      state.user.isNotDuplicateNickname = true;
      state.error.nickname = false;
    },
    handleDuplicateNicknameFailureAction: (state, { payload }: PayloadAction<{ nickname?: string }>) => {
      state.user.isNotDuplicateNickname = false;
      // A payload without a message removes the error, but the nickname still counts as unchecked.
      state.error.nickname = payload.nickname ?? false;
    },

    hanldeModifyUserInfoRequestAction: (state, _: PayloadAction<ProfileChange>) => startModifying(state),
    hanldeModifyUserInfoSuccessAction: endModifying,
    hanldeModifyUserInfoFailureAction: failModifying,

    handleUserInfoDeleteRequestAction: (state) => {
      state.isUserInfoDeleting = true;
      state.userInfoDeleteErrorData = {};
    },
    handleUserInfoDeleteSuccessAction: (state) => {
      state.isUserInfoDeleting = false;
    },
    handleUserInfoDeleteFailureAction: (state, { payload }: PayloadAction<DeleteRefusal>) => {
      Object.assign(state.userInfoDeleteErrorData, payload);
      state.isUserInfoDeleting = false;
    },
    // Dispatched right after a failure, once the modal is closed, so that the refusal does not
    // remain in the store.
    handleUserInfoDeleteClearAction: (state) => {
      state.isUserInfoDeleting = false;
      state.userInfoDeleteErrorData = {};
    },

    handleSetCurrentRouteAction: (state, { payload }: PayloadAction<string>) => {
      state.currentRoute = payload;
    },

    handleBookmarkedCarDataLoadAction: (state) => {
      state.isBookmarkedCarDataRequesting = true;
      // Null while the cars load and after a success. Before the first load it is an empty object,
      // so a plain truth test does not tell if there was a failure.
      state.bookmarkedCarErrorData = null;
    },
    handleBookmarkedCarDataSuccessAction: (state, { payload }: PayloadAction<CarListItem[]>) => {
      state.isBookmarkedCarDataRequesting = false;
      state.bookmarkedCarData = payload;
    },
    handleBookmarkedCarDataFailureAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.isBookmarkedCarDataRequesting = false;
      // The cars of an earlier load are dropped, so a failure never appears next to an old list.
      state.bookmarkedCarData = [];
      state.bookmarkedCarErrorData = payload;
    },
    // This also cancels a running load in `userSaga`. No success or failure action follows then,
    // so the flag has to be reset here.
    handleInterestedCarDataResetAction: (state) => {
      state.isBookmarkedCarDataRequesting = false;
      state.bookmarkedCarData = [];
    },

    handleInterestedCarPreviewDataLoadAction: (state) => {
      state.isInterestedCarPreviewDataFetching = true;
      state.interestedCarPreviewErrorData = null;
    },
    handleInterestedCarPreviewDataSuccessAction: (state, { payload }: PayloadAction<InterestReply>) => {
      state.isInterestedCarPreviewDataFetching = false;
      // For an empty answer the payload is an empty object, so `interest` may be missing as well
      // as null.
      state.interestedCarPreviewData = payload;
    },
    handleInterestedCarPreviewDataFailureAction: (state, { payload }: PayloadAction<RequestFailure>) => {
      state.isInterestedCarPreviewDataFetching = false;
      state.interestedCarPreviewData = {};
      state.interestedCarPreviewErrorData = payload;
    },
    handleInterestedCarPreviewDataResetAction: (state) => {
      state.interestedCarPreviewData = {};
    },
  },
  // When another member signs in, or the member signs out, remove all data of the former member.
  extraReducers: (builder) =>
    builder.addCase(memberChangeAction, ({ currentRoute }) => ({ ...initialState, currentRoute })),
});

/**
 * The type of each action joins the slice name and the reducer's key, such as
 * "User/setModifyUserAction". Renaming a reducer therefore also changes its action type.
 */
export const {
  setModifyUserAction,
  setModifyErrorAction,
  clearModifyUserAction,
  handleUserInfoDataLoadAction,
  handleUserInfoDataSuccessAction,
  setLoadedProfileAction,
  addSavedProfilesAction,
  handleUserInfoDataFailureAction,
  handleVerifyPasswordRequestAction,
  handleVerifyPasswordSuccessAction,
  handleVerifyPasswordFailureAction,
  handleModifyPasswordRequestAction,
  handleModifyPasswordSuccessAction,
  handleModifyPasswordFailureAction,
  handleDuplicateNicknameRequestAction,
  handleDuplicateNicknameSuccessAction,
  handleDuplicateNicknameFailureAction,
  hanldeModifyUserInfoRequestAction,
  hanldeModifyUserInfoSuccessAction,
  hanldeModifyUserInfoFailureAction,
  handleUserInfoDeleteRequestAction,
  handleUserInfoDeleteSuccessAction,
  handleUserInfoDeleteFailureAction,
  handleUserInfoDeleteClearAction,
  handleSetCurrentRouteAction,
  handleBookmarkedCarDataLoadAction,
  handleBookmarkedCarDataSuccessAction,
  handleBookmarkedCarDataFailureAction,
  handleInterestedCarDataResetAction,
  handleInterestedCarPreviewDataLoadAction,
  handleInterestedCarPreviewDataSuccessAction,
  handleInterestedCarPreviewDataFailureAction,
  handleInterestedCarPreviewDataResetAction,
} = userSlice.actions;
