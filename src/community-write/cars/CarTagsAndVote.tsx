/*
 * Renders the cars of a post in two forms, the tag list and the vote block. The chosen cars come
 * from the picker results, while the caller owns `vote.isShown`, so deleting a vote has to change
 * both. Closing the block leads either straight to hiding it or through the confirmation dialog to
 * `deleteVote`.
 */
import { CarTagList } from '@/cars/cards/CarTagList';
import { VsComparisonBlock } from '@/cars/cards/VsComparisonBlock';
import { VsCarSelectSheet } from '@/cars/pickers/VsCarSelectSheet';
import { handleCarTagDataCloseAction } from '@/cars/selectionListSlice';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { CenterModal } from '@/ui/modals/CenterModal';
import { DeleteConfirm } from '@/ui/modals/ModalBlocks';

import { removeAllCars, hasVoteCar, type Vote } from './vote';
import { usePickerResult } from '../fields/postFields';
import { useSheet } from '../fields/useSheet';

/** Shows the car tags of the post, or the two cars between which readers can vote. */
export function CarTagsAndVote({ vote }: { vote: Vote }) {
  const dispatch = useAppDispatch();
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  const voteCars = usePickerResult('carComparisonData');
  const firstCarSheet = useSheet();
  const secondCarSheet = useSheet();
  const deleteConfirm = useSheet();

  function deleteVote(): void {
    deleteConfirm.close();
    // The flag and the cars are stored apart. Hiding alone would leave the chosen cars in the
    // post, and removing alone would leave an empty block on the screen.
    vote.setIsShown(false);
    removeAllCars();
  }

  /** Runs when the user closes the vote. If it already contains a car, a dialog asks first. */
  function closeVote(): void {
    // One chosen car is enough for the question: with only `carTwo` set, the dialog opens. With
    // neither set, nothing can be lost, so the block just disappears.
    if (hasVoteCar(voteCars)) deleteConfirm.open();
    else vote.setIsShown(false);
  }

  // The sheets and the dialog stand outside the `isShown` condition, so hiding the block doesn't
  // unmount the dialog that is closing.
  return (
    <>
      <CarTagList
        carTagData={usePickerResult('carTagData')}
        isEditing={isEditing}
        handleCarTagDataClose={(key) => dispatch(handleCarTagDataCloseAction(key))}
      />
      {vote.isShown && (
        <VsComparisonBlock
          carComparisonData={voteCars}
          isEditing={isEditing}
          handleCarComparisonOneToggle={firstCarSheet.open}
          handleCarComparisonTwoToggle={secondCarSheet.open}
          handleCarComparisonClose={closeVote}
        />
      )}
      <BottomPopup {...firstCarSheet.modalProps}>
        <VsCarSelectSheet isCarOne tabFrom="community" handleClose={firstCarSheet.close} />
      </BottomPopup>
      <BottomPopup {...secondCarSheet.modalProps}>
        <VsCarSelectSheet isCarTwo tabFrom="community" handleClose={secondCarSheet.close} />
      </BottomPopup>
      <CenterModal {...deleteConfirm.modalProps}>
        <DeleteConfirm handleLeftPress={deleteConfirm.close} handleRightPress={deleteVote} />
      </CenterModal>
    </>
  );
}
