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

/** Called when the sheet has closed. Opens the estimate calculator for the car that the user has chosen. */
function openCalculatorForChosenCar(): void {
  const { gradeId, brand, model, brandId, modelId } =
    getStore().getState().selectionList.consultingCarData ?? {};
  if (!gradeId) return; // The user has closed the sheet without choosing a car.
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
 * Lets the user calculate an estimate. Call `startEstimate` when the user presses the button for it. Always render
 * `carSheet`: it is the sheet that then opens, for the user to choose a car.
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

  function openCarSheet(): void {
    // Remove the car of an earlier estimate. Otherwise the calculator would open with that car, even if the user closes
    // the sheet without choosing one.
    getStore().dispatch(handleConsultingCarDataSetAction({}));
    setIsSheetOpen(true);
  }

  const close = () => setIsSheetOpen(false);
  const carSheet = (
    <BottomPopup isShow={isSheetOpen} handleClose={close} handleNextModalShow={openCalculatorForChosenCar}>
      <ConsultingCarSelectSheet tabFrom="home" handleClose={close} />
    </BottomPopup>
  );
  // The website has no estimate calculator, and offers to download the app instead.
  return { startEstimate: isWeb ? showAppDownloadPopup : openCarSheet, carSheet };
}
