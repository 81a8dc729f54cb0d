import { CarTagSelectSheet } from '@/cars/pickers/CarTagSelectSheet';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';

import { removeAllCars, hasVoteCar, type Vote } from './vote';
import { usePickerResult } from '../fields/postFields';
import { ToolbarButton } from '../fields/Toolbar';
import { useSheet } from '../fields/useSheet';
import { checkCarTagLimit } from '../rules/carTagLimit';
import { CarTagSwitchConfirm } from '../sheets/confirms';

/**
 * The toolbar button that adds a car tag. Pass `vote` if the form can also have a vote between two cars. If the user
 * has chosen cars for the vote, a dialog asks first, because the vote would be deleted.
 */
export function CarTagTool({ vote }: { vote?: Vote }) {
  const tags = usePickerResult('carTagData');
  const hasVote = hasVoteCar(usePickerResult('carComparisonData'));
  const tagSheet = useSheet();
  const switchConfirm = useSheet();

  function addTag(): void {
    if (vote && hasVote) switchConfirm.open();
    else if (checkCarTagLimit(tags)) {
      tagSheet.open();
      vote?.setIsShown(false);
    }
  }

  function deleteVote(): void {
    switchConfirm.close();
    removeAllCars(vote!, { isVoteShown: false });
  }

  /**
   * Runs when the dialog has closed. The sheet can't open earlier, because iOS shows only one modal at a time. If the
   * user has agreed, `deleteVote` has hidden the vote.
   */
  function openSheetIfAgreed(): void {
    const hasAgreed = !vote?.isShown;
    if (hasAgreed) tagSheet.open();
  }

  return (
    <>
      <ToolbarButton text="차량태그" onPress={addTag} />
      <BottomPopup {...tagSheet.modalProps}>
        <CarTagSelectSheet handleClose={tagSheet.close} />
      </BottomPopup>
      <CenterModal {...switchConfirm.modalProps} handleNextModalShow={openSheetIfAgreed}>
        <CarTagSwitchConfirm handleLeftPress={switchConfirm.close} handleRightPress={deleteVote} />
      </CenterModal>
    </>
  );
}
