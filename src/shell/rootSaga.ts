import { all, call, fork, race, take } from 'redux-saga/effects';

import { authenticatePhoneSaga } from '@/accounts/phone/authenticatePhoneSaga';
import { signupSaga } from '@/accounts/signup/signupSaga';
import { userSaga } from '@/accounts/userSaga';
import { forumSaga } from '@/cafe/forumSaga';
import { recentlyViewBrandSaga } from '@/cars/brands/recentlyViewBrandSaga';
import { carSaga } from '@/cars/carSaga';
import { locationSaga } from '@/cars/locationSaga';
import { communityWriteSaga } from '@/community-write/communityWriteSaga';
import { memberLeftAction } from '@/core/session/authSlice';
import { estimateDurationTask } from '@/estimate/calculator/estimateDurationTask';
import { recommendSaga } from '@/home/recommendSaga';
import { adsSaga } from '@/integrations/ads/adsSaga';
import { permissionSaga } from '@/integrations/notificationSettings/permissionSaga';
import { communityDetailSaga } from '@/posts/communityDetailSaga';
import { communitySearchSaga } from '@/posts/communitySearchSaga';
import { brandSearchSaga } from '@/search/brandPrice/brandSearchSaga';
import { conditionSearchSaga } from '@/search/conditions/conditionSearchSaga';

import { sessionSaga } from './sessionSaga';

const FEATURES = [
  adsSaga,
  authenticatePhoneSaga,
  carSaga,
  conditionSearchSaga,
  communityDetailSaga,
  communityWriteSaga,
  locationSaga,
  recentlyViewBrandSaga,
  signupSaga,
  userSaga,
  brandSearchSaga,
  permissionSaga,
  recommendSaga,
  estimateDurationTask,
  forumSaga,
  communitySearchSaga,
];

function* runFeatures() {
  yield all(FEATURES.map((saga) => fork(saga)));
}

/**
 * The request workflows of the features, all waiting for their actions from the start. What is under way when
 * another member signs in ends there: its answer would reach that one.
 */
export function* rootSaga() {
  yield fork(sessionSaga);
  while (true) yield race([call(runFeatures), take(memberLeftAction)]);
}
