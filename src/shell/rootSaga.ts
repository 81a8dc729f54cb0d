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

const FEATURE_SAGAS = [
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

function* runFeatureSagas() {
  yield all(FEATURE_SAGAS.map((saga) => fork(saga)));
}

/**
 * Runs the sagas of all features. When a member leaves, they are cancelled and started again. Otherwise the next member
 * would get the responses to the requests that are still in flight.
 */
export function* rootSaga() {
  yield fork(sessionSaga);
  while (true) yield race([call(runFeatureSagas), take(memberLeftAction)]);
}
