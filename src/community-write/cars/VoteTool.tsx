import { CenterModal } from '@/ui/modals/CenterModal';

import { removeAllCars, type Vote } from './vote';
import { usePickerResult } from '../fields/postFields';
import { ToolbarButton } from '../fields/Toolbar';
import { useSheet } from '../fields/useSheet';
import { hasEntries } from '../rules/postInProgress';
import { CarComparisonSwitchConfirm } from '../sheets/confirms';

/**
 * The toolbar button that adds a vote between two cars. If the post has car tags, a dialog asks first, because the tags
 * would be deleted.
 */
export function VoteTool({ vote }: { vote: Vote }) {
  const hasTags = hasEntries(usePickerResult('carTagData'));
  const switchConfirm = useSheet();

  function addVote(): void {
    if (hasTags) switchConfirm.open();
    else vote.setIsShown(true);
  }

  function deleteTags(): void {
    switchConfirm.close();
    removeAllCars(vote, { isVoteShown: true });
  }

  return (
    <>
      <ToolbarButton text="차량비교" onPress={addVote} />
      <CenterModal {...switchConfirm.modalProps}>
        <CarComparisonSwitchConfirm handleLeftPress={switchConfirm.close} handleRightPress={deleteTags} />
      </CenterModal>
    </>
  );
}
