/*
 * Ties four load actions of the condition slice to API calls: a search and the slider bounds, once
 * for each filter. In each pair, `createLoadSaga` takes the fetch function, then the action for
 * success and the one for failure. Each filter has its own actions, so a result for one filter is
 * not reported through the actions of the other.
 */
import { registerLazyWorker } from '@/core/state/lazyWorkers';
import { createLoadSaga } from '@/core/state/load';

import * as api from './conditionSearchApi';
import { conditionSearchSlice } from './conditionSearchSlice';

// These sagas send the requests of the search. A screen imports its actions from here, so that this file is loaded with
// the screen. `conditionSearchSaga` runs the sagas.

const { actions } = conditionSearchSlice;

export const searchNonElectricAction = registerLazyWorker(
  actions.handleNonElectricSearchResultDataLoadAction,
  createLoadSaga(
    api.fetchNonElectricSearchResultData,
    actions.handleNonElectricSearchResultDataSuccessAction,
    actions.handleNonElectricSearchResultDataFailureAction,
  ),
);

export const searchElectricAction = registerLazyWorker(
  actions.handleElectricSearchResultDataLoadAction,
  createLoadSaga(
    api.fetchElectricSearchResultData,
    actions.handleElectricSearchResultDataSuccessAction,
    actions.handleElectricSearchResultDataFailureAction,
  ),
);

/**
 * Both filters use the same `fetchSliderData`, and `mode` selects whose bounds are requested. The
 * arrow function fixes `mode`, so it ignores any argument from the saga.
 */
export const loadNonElectricBoundsAction = registerLazyWorker(
  actions.handleNonElectricSliderDataLoadAction,
  createLoadSaga(
    () => api.fetchSliderData({ mode: 'normal' }),
    actions.handleNonElectricSliderDataSuccessAction,
    actions.handleNonElectricSliderDataFailureAction,
  ),
);

export const loadElectricBoundsAction = registerLazyWorker(
  actions.handleElectricSliderDataLoadAction,
  createLoadSaga(
    () => api.fetchSliderData({ mode: 'electric' }),
    actions.handleElectricSliderDataSuccessAction,
    actions.handleElectricSliderDataFailureAction,
  ),
);
