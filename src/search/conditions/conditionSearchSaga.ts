import { loadLatestShown } from '@/core/state/load';

import * as api from './conditionSearchApi';
import { conditionSearchSlice } from './conditionSearchSlice';

const { actions } = conditionSearchSlice;

export function* conditionSearchSaga() {
  yield loadLatestShown(
    actions.handleNonElectricSearchResultDataLoadAction,
    api.fetchNonElectricSearchResultData,
    [
      actions.handleNonElectricSearchResultDataSuccessAction,
      actions.handleNonElectricSearchResultDataFailureAction,
    ],
  );
  yield loadLatestShown(actions.handleElectricSearchResultDataLoadAction, api.fetchElectricSearchResultData, [
    actions.handleElectricSearchResultDataSuccessAction,
    actions.handleElectricSearchResultDataFailureAction,
  ]);
  yield loadLatestShown(
    actions.handleNonElectricSliderDataLoadAction,
    () => api.fetchSliderData({ mode: 'normal' }),
    [actions.handleNonElectricSliderDataSuccessAction, actions.handleNonElectricSliderDataFailureAction],
  );
  yield loadLatestShown(
    actions.handleElectricSliderDataLoadAction,
    () => api.fetchSliderData({ mode: 'electric' }),
    [actions.handleElectricSliderDataSuccessAction, actions.handleElectricSliderDataFailureAction],
  );
}
