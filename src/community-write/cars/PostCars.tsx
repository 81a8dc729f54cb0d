/*
 * Connects the stored car choices of a post with the components that display and change them. Tags
 * are removed one at a time by key through the store, whereas the pair is displayed only while the
 * caller's `vote.isShown` is true. Pressing a slot of the pair opens a sheet for that slot.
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

/** The car tags or the two-car vote of a post. */
export function PostCars({ vote }: { vote: Vote }) {
  const dispatch = useAppDispatch();
  const isEditing = useAppSelector(({ community }) => community.isEditing);
  // The pair is both what the block shows and what decides how it closes: if at least one car is
  // set, the dialog opens first, and if both are empty, the block is hidden at once.
  const pair = usePickerResult('carComparisonData');
  const firstCar = useSheet();
  const secondCar = useSheet();
  const confirm = useSheet();

  function remove(): void {
    confirm.close();
    removeAllCars(vote, false);
  }

  // The tags are read by a hook inside this JSX. It has to stay outside the `vote.isShown`
  // condition, because React needs the same hooks in the same order on every render.
  return (
    <>
      <CarTagList
        carTagData={usePickerResult('carTagData')}
        isEditing={isEditing}
        handleCarTagDataClose={(key) => dispatch(handleCarTagDataCloseAction(key))}
      />
      {vote.isShown && (
        <VsComparisonBlock
          carComparisonData={pair}
          isEditing={isEditing}
          handleCarComparisonOneToggle={firstCar.open}
          handleCarComparisonTwoToggle={secondCar.open}
          handleCarComparisonClose={() => (hasVoteCar(pair) ? confirm.open() : vote.setIsShown(false))}
        />
      )}
      <BottomPopup {...firstCar.modalProps}>
        <VsCarSelectSheet isCarOne tabFrom="community" handleClose={firstCar.close} />
      </BottomPopup>
      <BottomPopup {...secondCar.modalProps}>
        <VsCarSelectSheet isCarTwo tabFrom="community" handleClose={secondCar.close} />
      </BottomPopup>
      <CenterModal {...confirm.modalProps}>
        <DeleteConfirm handleLeftPress={confirm.close} handleRightPress={remove} />
      </CenterModal>
    </>
  );
}
