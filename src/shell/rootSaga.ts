import { all, fork } from 'redux-saga/effects';

import { authenticatePhoneSaga } from '@/accounts/phone/authenticatePhoneSaga';
import { signupSaga } from '@/accounts/signup/signupSaga';
import { userSaga } from '@/accounts/userSaga';
import { forumSaga } from '@/cafe/forumSaga';
import { recentlyViewBrandSaga } from '@/cars/brands/recentlyViewBrandSaga';
import { carSaga } from '@/cars/carSaga';
import { locationSaga } from '@/cars/locationSaga';
import { communityWriteSaga } from '@/community-write/communityWriteSaga';
import { estimateDurationTask } from '@/estimate/calculator/estimateDurationTask';
import { recommendSaga } from '@/home/recommendSaga';
import { adsSaga } from '@/integrations/ads/adsSaga';
import { permissionSaga } from '@/integrations/notificationSettings/permissionSaga';
import { communityDetailSaga } from '@/posts/communityDetailSaga';
import { communitySearchSaga } from '@/posts/communitySearchSaga';
import { brandSearchSaga } from '@/search/brandPrice/brandSearchSaga';
import { conditionSearchSaga } from '@/search/conditions/conditionSearchSaga';

/** The request workflows of the features, all waiting for their actions from the start. */
export function* rootSaga() {
  yield all([
    fork(adsSaga),
    fork(authenticatePhoneSaga),
    fork(carSaga),
    fork(conditionSearchSaga),
    fork(communityDetailSaga),
    fork(communityWriteSaga),
    fork(locationSaga),
    fork(recentlyViewBrandSaga),
    fork(signupSaga),
    fork(userSaga),
    fork(brandSearchSaga),
    fork(permissionSaga),
    fork(recommendSaga),
    fork(estimateDurationTask),
    fork(forumSaga),
    fork(communitySearchSaga),
  ]);
}
