import { CarTagSelectSheet } from '@/cars/pickers/CarTagSelectSheet';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';

import { removeAllCars, hasVoteCar, type Vote } from './vote';
import { usePickerResult } from '../fields/postFields';
import { ToolbarButton } from '../fields/Toolbar';
import { useSheet } from '../fields/useSheet';
import { checkCarTagLimit } from '../rules/carTagLimit';
import { CarTagSwitchConfirm } from '../sheets/confirms';

/** Tags a car. `vote` is that of a post which may have one. */
export function CarTagTool({ vote }: { vote?: Vote }) {
  const tags = usePickerResult('carTagData');
  const hasVote = hasVoteCar(usePickerResult('carComparisonData'));
  const sheet = useSheet();
  const confirm = useSheet();

  function press(): void {
    if (vote && hasVote) confirm.open();
    else if (checkCarTagLimit(tags)) {
      sheet.open();
      vote?.setIsShown(false);
    }
  }

  function replaceVote(): void {
    confirm.close();
    removeAllCars(vote!, false);
  }

  /** iOS shows no modal while another is still leaving. The block is gone only if the user has confirmed. */
  function openIfConfirmed(): void {
    if (!vote?.isShown) sheet.open();
  }

  return (
    <>
      <ToolbarButton text="차량태그" onPress={press} />
      <BottomPopup {...sheet.modalProps}>
        <CarTagSelectSheet handleClose={sheet.close} />
      </BottomPopup>
      <CenterModal {...confirm.modalProps} handleNextModalShow={openIfConfirmed}>
        <CarTagSwitchConfirm handleLeftPress={confirm.close} handleRightPress={replaceVote} />
      </CenterModal>
    </>
  );
}
