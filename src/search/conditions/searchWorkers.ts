import { withWorker } from '@/core/state/lateWorkers';
import { loadShown } from '@/core/state/load';

import * as api from './conditionSearchApi';
import { conditionSearchSlice } from './conditionSearchSlice';

const { actions } = conditionSearchSlice;

export const searchAction = withWorker(
  actions.handleNonElectricSearchResultDataLoadAction,
  loadShown(
    api.fetchNonElectricSearchResultData,
    actions.handleNonElectricSearchResultDataSuccessAction,
    actions.handleNonElectricSearchResultDataFailureAction,
  ),
);

export const searchElectricAction = withWorker(
  actions.handleElectricSearchResultDataLoadAction,
  loadShown(
    api.fetchElectricSearchResultData,
    actions.handleElectricSearchResultDataSuccessAction,
    actions.handleElectricSearchResultDataFailureAction,
  ),
);

export const loadBoundsAction = withWorker(
  actions.handleNonElectricSliderDataLoadAction,
  loadShown(
    () => api.fetchSliderData({ mode: 'normal' }),
    actions.handleNonElectricSliderDataSuccessAction,
    actions.handleNonElectricSliderDataFailureAction,
  ),
);

export const loadElectricBoundsAction = withWorker(
  actions.handleElectricSliderDataLoadAction,
  loadShown(
    () => api.fetchSliderData({ mode: 'electric' }),
    actions.handleElectricSliderDataSuccessAction,
    actions.handleElectricSliderDataFailureAction,
  ),
);
