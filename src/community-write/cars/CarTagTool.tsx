import { CarTagSelectSheet } from '@/cars/pickers/CarTagSelectSheet';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';

import { dropCars, hasVoteCar, type Vote } from './vote';
import { usePicked } from '../fields/postFields';
import { ToolbarButton } from '../fields/Toolbar';
import { useSheet } from '../fields/useSheet';
import { checkRoomForCarTag } from '../rules/carTagLimit';
import { CarTagSwitchConfirm } from '../sheets/confirms';

/** Tags a car. `vote` is that of a post which may have one. */
export function CarTagTool({ vote }: { vote?: Vote }) {
  const tags = usePicked('carTagData');
  const hasVote = hasVoteCar(usePicked('carComparisonData'));
  const sheet = useSheet();
  const confirm = useSheet();

  function press(): void {
    if (vote && hasVote) confirm.open();
    else if (checkRoomForCarTag(tags)) {
      sheet.open();
      vote?.show(false);
    }
  }

  function replaceVote(): void {
    confirm.close();
    dropCars(vote!, false);
  }

  /** iOS shows no modal while another is still leaving. The block is gone only if the user has confirmed. */
  function openIfConfirmed(): void {
    if (!vote?.isShown) sheet.open();
  }

  return (
    <>
      <ToolbarButton text="차량태그" onPress={press} />
      <BottomPopup {...sheet.frame}>
        <CarTagSelectSheet handleClose={sheet.close} />
      </BottomPopup>
      <CenterModal {...confirm.frame} handleNextModalShow={openIfConfirmed}>
        <CarTagSwitchConfirm handleLeftPress={confirm.close} handleRightPress={replaceVote} />
      </CenterModal>
    </>
  );
}
