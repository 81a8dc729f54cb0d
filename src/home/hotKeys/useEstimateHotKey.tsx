import { useState } from 'react';

import { handleConsultingCarDataSetAction } from '@/cars/selectionListSlice';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { isWeb } from '@/core/config/platformFlags';
import { navigate } from '@/core/navigation/navigation';
import { ESTIMATE_CALCULATOR } from '@/core/navigation/routeNames';
import { getStore } from '@/core/state/store';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { openExternalLink } from '@/integrations/pages/openOutside';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { Popup } from '@/ui/overlays/Popup';
import { lazyScreen } from '@/ui/screens/lazyScreen';

const ConsultingCarSelectSheet = lazyScreen(async () => ({
  default: (await import('@/cars/pickers/ConsultingCarSelectSheet')).ConsultingCarSelectSheet,
}));

/**
 * Opens the estimate calculator for the car that the user has chosen in the sheet. If the user closed the sheet
 * without choosing a car, this does nothing.
 */
function openCalculatorForChosenCar(): void {
  const { gradeId, brand, model, brandId, modelId } =
    getStore().getState().selectionList.consultingCarData ?? {};
  if (!gradeId) return;
  navigate(ESTIMATE_CALCULATOR, { gradeId, from: 'home' });
  sendLogEvent(
    { airbridge: 'home_estimate_click', braze: 'home_estimate_click' },
    {
      airbridge: { action: '차량 선택 완료' },
      braze: { created: new Date().toISOString(), brand, model, brandId, modelId },
    },
  );
}

/**
 * Returns what the button for an estimate needs. Call `startEstimate` when the button is pressed: it opens a sheet
 * in which the user chooses a car, and then the estimate calculator. The caller also has to render the sheet,
 * `carSheet`. Browsers have no such sheet: `startEstimate` shows a popup with a link to the app there.
 */
export function useEstimateHotKey() {
  const [isSheetOpen, setIsSheetOpen] = useState(false);
  const { link, title, cta } = useRemoteVariables().variables.home.estimate.web.modal;

  const showAppDownloadPopup = () =>
    Popup.show({
      title: '',
      description: title,
      rightButtonTitle: cta,
      rightButtonPressed: () => openExternalLink(link),
    });

  /** Opens the sheet in which the user chooses the car for the estimate. */
  function openCarSheet(): void {
    // Remove the car of an earlier estimate from the store. Otherwise `openCalculatorForChosenCar` would open that car
    // if the user closes the sheet without a choice.
    getStore().dispatch(handleConsultingCarDataSetAction({}));
    setIsSheetOpen(true);
  }

  const close = () => setIsSheetOpen(false);
  const carSheet = (
    <BottomPopup isShow={isSheetOpen} handleClose={close} handleNextModalShow={openCalculatorForChosenCar}>
      <ConsultingCarSelectSheet tabFrom="home" handleClose={close} />
    </BottomPopup>
  );
  return { startEstimate: isWeb ? showAppDownloadPopup : openCarSheet, carSheet };
}
