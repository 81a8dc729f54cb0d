import { CenterModal } from '@/ui/modals/CenterModal';

import { removeAllCars, type Vote } from './vote';
import { usePickerResult } from '../fields/postFields';
import { ToolbarButton } from '../fields/Toolbar';
import { useSheet } from '../fields/useSheet';
import { hasEntries } from '../rules/postInProgress';
import { CarComparisonSwitchConfirm } from '../sheets/confirms';

/**
 * The toolbar button that adds a vote between two cars to the post. A post can't have both a vote and car tags, so a
 * dialog asks first if existing tags may be deleted.
 */
export function AddVoteButton({ vote }: { vote: Vote }) {
  const hasTags = hasEntries(usePickerResult('carTagData'));
  const deleteTagsDialog = useSheet();

  function startAddingVote(): void {
    if (hasTags) deleteTagsDialog.open();
    else vote.setIsShown(true);
  }

  function replaceTagsWithVote(): void {
    deleteTagsDialog.close();
    vote.setIsShown(true);
    removeAllCars();
  }

  return (
    <>
      <ToolbarButton text="차량비교" onPress={startAddingVote} />
      <CenterModal {...deleteTagsDialog.modalProps}>
        <CarComparisonSwitchConfirm
          handleLeftPress={deleteTagsDialog.close}
          handleRightPress={replaceTagsWithVote}
        />
      </CenterModal>
    </>
  );
}
