import { withWorker } from '@/core/state/lateWorkers';
import { load } from '@/core/state/load';

import * as api from './conditionSearchApi';
import { conditionSearchSlice } from './conditionSearchSlice';

const { actions } = conditionSearchSlice;

export const searchAction = withWorker(
  actions.handleNonElectricSearchResultDataLoadAction,
  load(
    api.fetchNonElectricSearchResultData,
    actions.handleNonElectricSearchResultDataSuccessAction,
    actions.handleNonElectricSearchResultDataFailureAction,
  ),
);

export const searchElectricAction = withWorker(
  actions.handleElectricSearchResultDataLoadAction,
  load(
    api.fetchElectricSearchResultData,
    actions.handleElectricSearchResultDataSuccessAction,
    actions.handleElectricSearchResultDataFailureAction,
  ),
);

export const loadBoundsAction = withWorker(
  actions.handleNonElectricSliderDataLoadAction,
  load(
    () => api.fetchSliderData({ mode: 'normal' }),
    actions.handleNonElectricSliderDataSuccessAction,
    actions.handleNonElectricSliderDataFailureAction,
  ),
);

export const loadElectricBoundsAction = withWorker(
  actions.handleElectricSliderDataLoadAction,
  load(
    () => api.fetchSliderData({ mode: 'electric' }),
    actions.handleElectricSliderDataSuccessAction,
    actions.handleElectricSliderDataFailureAction,
  ),
);
