import { combineReducers, type UnknownAction } from '@reduxjs/toolkit';

import { modalSlice } from '@/accounts/modalSlice';
import { authenticatePhoneSlice } from '@/accounts/phone/authenticatePhoneSlice';
import { signupSlice } from '@/accounts/signup/signupSlice';
import { userSlice } from '@/accounts/userSlice';
import { forumSlice } from '@/cafe/forumSlice';
import { recentlyViewBrandSlice } from '@/cars/brands/recentlyViewBrandSlice';
import { carSlice } from '@/cars/carSlice';
import { locationSlice } from '@/cars/locationSlice';
import { selectionListSlice } from '@/cars/selectionListSlice';
import { eventsSlice } from '@/core/analytics/eventsSlice';
import { breadCrumbsSlice } from '@/core/navigation/breadCrumbsSlice';
import { authSlice, memberLeftAction } from '@/core/session/authSlice';
import { noticeListSlice } from '@/core/state/noticeListSlice';
import { myPageSlice } from '@/estimate/box/myPageSlice';
import { estimateCalculatorSlice } from '@/estimate/calculator/estimateCalculatorSlice';
import { recommendSlice } from '@/home/recommendSlice';
import { adsSlice } from '@/integrations/ads/adsSlice';
import { orvikSlice } from '@/integrations/device/orvikSlice';
import { permissionSlice } from '@/integrations/notificationSettings/permissionSlice';
import { communityDetailSlice } from '@/posts/communityDetailSlice';
import { newCommunitySlice } from '@/posts/communitySearchSlice';
import { communitySlice } from '@/posts/editorSlice';
import { brandSearchSlice } from '@/search/brandPrice/brandSearchSlice';
import { conditionSearchSlice } from '@/search/conditions/conditionSearchSlice';
import { keywordSearchSlice } from '@/search/keyword/keywordSearchSlice';

const slices = combineReducers({
  ads: adsSlice.reducer,
  auth: authSlice.reducer,
  authenticatePhone: authenticatePhoneSlice.reducer,
  car: carSlice.reducer,
  community: communitySlice.reducer,
  communityDetail: communityDetailSlice.reducer,
  selectionList: selectionListSlice.reducer,
  signup: signupSlice.reducer,
  user: userSlice.reducer,
  location: locationSlice.reducer,
  recentlyViewBrand: recentlyViewBrandSlice.reducer,
  modal: modalSlice.reducer,
  noticeList: noticeListSlice.reducer,
  conditionSearch: conditionSearchSlice.reducer,
  brandSearch: brandSearchSlice.reducer,
  myPage: myPageSlice.reducer,
  estimateCalculator: estimateCalculatorSlice.reducer,
  permission: permissionSlice.reducer,
  recommend: recommendSlice.reducer,
  keywordSearch: keywordSearchSlice.reducer,
  forum: forumSlice.reducer,
  newCommunity: newCommunitySlice.reducer,
  orvik: orvikSlice.reducer,
  events: eventsSlice.reducer,
  breadCrumbs: breadCrumbsSlice.reducer,
});

type State = ReturnType<typeof slices>;

/**
 * These slices are not reset when a member leaves. They belong to the device, or `memberChangeAction` has reset them
 * already. `signup` contains the form of a user who is not a member yet, and the screens of the sign-up reset it.
 */
const SLICES_OF_ALL_MEMBERS = [
  'ads',
  'auth',
  'authenticatePhone',
  'breadCrumbs',
  'events',
  'orvik',
  'permission',
  'signup',
  'user',
] as const;

const removeMemberSlices = (state: State) =>
  Object.fromEntries(SLICES_OF_ALL_MEMBERS.map((name) => [name, state[name]])) as Pick<
    State,
    (typeof SLICES_OF_ALL_MEMBERS)[number]
  >;

/** When a member leaves, this resets all slices except `SLICES_OF_ALL_MEMBERS`. */
export function rootReducer(state: State | undefined, action: UnknownAction) {
  const hasMemberLeft = memberLeftAction.match(action);
  return slices(state && hasMemberLeft ? removeMemberSlices(state) : state, action);
}
