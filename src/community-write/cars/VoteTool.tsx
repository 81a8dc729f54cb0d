import { CenterModal } from '@/ui/modals/CenterModal';

import { removeAllCars, type Vote } from './vote';
import { usePickerResult } from '../fields/postFields';
import { ToolbarButton } from '../fields/Toolbar';
import { useSheet } from '../fields/useSheet';
import { hasEntries } from '../rules/postInProgress';
import { CarComparisonSwitchConfirm } from '../sheets/confirms';

export function VoteTool({ vote }: { vote: Vote }) {
  const hasTags = hasEntries(usePickerResult('carTagData'));
  const confirm = useSheet();

  function replaceTags(): void {
    confirm.close();
    removeAllCars(vote, true);
  }

  return (
    <>
      <ToolbarButton text="차량비교" onPress={() => (hasTags ? confirm.open() : vote.setIsShown(true))} />
      <CenterModal {...confirm.modalProps}>
        <CarComparisonSwitchConfirm handleLeftPress={confirm.close} handleRightPress={replaceTags} />
      </CenterModal>
    </>
  );
}
