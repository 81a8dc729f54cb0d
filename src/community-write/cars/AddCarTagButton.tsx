import { CarTagSelectSheet } from '@/cars/pickers/CarTagSelectSheet';
import { NUM_OF_CAR_TAG_LIMIT } from '@/core/config/constants';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';
import { Toast } from '@/ui/overlays/Toast';

import { removeTagsAndVote, hasVoteCar, type Vote } from './vote';
import { usePickerResult } from '../fields/postFields';
import { ToolbarButton } from '../fields/Toolbar';
import { useSheet } from '../fields/useSheet';
import { countEntries } from '../rules/postInProgress';
import { CarTagSwitchConfirm } from '../sheets/confirms';

/**
 * The toolbar button that adds a car tag to the post. Pass `vote` if the post can also have a vote between two cars. A
 * post can't have both. So if the user has chosen cars for the vote, a dialog asks if the vote may be deleted.
 */
export function AddCarTagButton({ vote }: { vote?: Vote }) {
  const tags = usePickerResult('carTagData');
  const hasVote = hasVoteCar(usePickerResult('carComparisonData'));
  const tagSheet = useSheet();
  const deleteVoteDialog = useSheet();

  /** Opens the sheet for a new tag. If the user has chosen cars for a vote, opens the dialog instead. */
  function startAddingTag(): void {
    if (vote && hasVote) deleteVoteDialog.open();
    else if (countEntries(tags) < NUM_OF_CAR_TAG_LIMIT) {
      tagSheet.open();
      vote?.setIsShown(false);
    } else Toast.show('차량 태그는 3개까지 가능합니다.');
  }

  function deleteVote(): void {
    deleteVoteDialog.close();
    removeTagsAndVote(vote!, { isVoteShown: false });
  }

  /**
   * Opens the sheet for the new tag if the user has agreed to delete the vote. Runs when the dialog has closed, because
   * iOS shows only one modal at a time.
   */
  function openTagSheetIfVoteDeleted(): void {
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
