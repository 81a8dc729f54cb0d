import { all, fork } from 'redux-saga/effects';

import { authenticatePhoneSaga } from '@/accounts/phone/authenticatePhoneSaga';
import { adsSaga } from '@/integrations/ads/adsSaga';

/** The request workflows of the features, all waiting for their actions from the start. */
export function* rootSaga() {
  yield all([fork(adsSaga), fork(authenticatePhoneSaga)]);
}
