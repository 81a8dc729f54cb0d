import { CarTagSelectSheet } from '@/cars/pickers/CarTagSelectSheet';
import { NUM_OF_CAR_TAG_LIMIT } from '@/core/config/constants';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';
import { Toast } from '@/ui/overlays/Toast';

import { removeAllCars, hasVoteCar, type Vote } from './vote';
import { usePickerResult } from '../fields/postFields';
import { ToolbarButton } from '../fields/Toolbar';
import { useSheet } from '../fields/useSheet';
import { countEntries } from '../rules/postInProgress';
import { CarTagSwitchConfirm } from '../sheets/confirms';

/**
 * The toolbar button that adds a car tag to the post. A post can't have both car tags and a vote between two cars. Pass
 * `vote` if the form has an input for such a vote.
 */
export function AddCarTagButton({ vote }: { vote?: Vote }) {
  const tags = usePickerResult('carTagData');
  const hasVote = hasVoteCar(usePickerResult('carComparisonData'));
  const tagSheet = useSheet();
  const deleteVoteDialog = useSheet();

  function startAddingTag(): void {
    if (vote && hasVote) deleteVoteDialog.open();
    else if (countEntries(tags) < NUM_OF_CAR_TAG_LIMIT) {
      tagSheet.open();
      // Hide the input for the vote. It is still empty.
      vote?.setIsShown(false);
    } else Toast.show('차량 태그는 3개까지 가능합니다.');
  }

  function deleteVote(): void {
    deleteVoteDialog.close();
    vote?.setIsShown(false);
    removeAllCars();
  }

  /** Runs when the dialog has closed completely, because iOS shows only one modal at a time. */
  function openTagSheetIfVoteDeleted(): void {
    // If the user has pressed "Cancel" in the dialog, the vote is still visible.
    const isVoteDeleted = !vote?.isShown;
    if (isVoteDeleted) tagSheet.open();
  }

  return (
    <>
      <ToolbarButton text="차량태그" onPress={startAddingTag} />
      <BottomPopup {...tagSheet.modalProps}>
        <CarTagSelectSheet handleClose={tagSheet.close} />
      </BottomPopup>
      <CenterModal {...deleteVoteDialog.modalProps} handleNextModalShow={openTagSheetIfVoteDeleted}>
        <CarTagSwitchConfirm handleLeftPress={deleteVoteDialog.close} handleRightPress={deleteVote} />
      </CenterModal>
    </>
  );
}
