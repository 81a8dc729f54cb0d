import { withLazyWorker } from '@/core/state/lazyWorkers';
import { load } from '@/core/state/load';

import * as api from './conditionSearchApi';
import { conditionSearchSlice } from './conditionSearchSlice';

// The sagas that send the requests of the search. To dispatch such a request, a screen imports its action from this
// file, so the file is loaded with the screen. `conditionSearchSaga` runs the sagas.

const { actions } = conditionSearchSlice;

export const searchNonElectricAction = withLazyWorker(
  actions.handleNonElectricSearchResultDataLoadAction,
  load(
    api.fetchNonElectricSearchResultData,
    actions.handleNonElectricSearchResultDataSuccessAction,
    actions.handleNonElectricSearchResultDataFailureAction,
  ),
);

export const searchElectricAction = withLazyWorker(
  actions.handleElectricSearchResultDataLoadAction,
  load(
    api.fetchElectricSearchResultData,
    actions.handleElectricSearchResultDataSuccessAction,
    actions.handleElectricSearchResultDataFailureAction,
  ),
);

export const loadNonElectricBoundsAction = withLazyWorker(
  actions.handleNonElectricSliderDataLoadAction,
  load(
    () => api.fetchSliderData({ mode: 'normal' }),
    actions.handleNonElectricSliderDataSuccessAction,
    actions.handleNonElectricSliderDataFailureAction,
  ),
);

export const loadElectricBoundsAction = withLazyWorker(
  actions.handleElectricSliderDataLoadAction,
  load(
    () => api.fetchSliderData({ mode: 'electric' }),
    actions.handleElectricSliderDataSuccessAction,
    actions.handleElectricSliderDataFailureAction,
  ),
);
