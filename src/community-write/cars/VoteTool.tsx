import { CenterModal } from '@/ui/modals/CenterModal';

import { dropCars, type Vote } from './vote';
import { usePicked } from '../fields/postFields';
import { ToolbarButton } from '../fields/Toolbar';
import { useSheet } from '../fields/useSheet';
import { isChosen } from '../rules/postInProgress';
import { CarComparisonSwitchConfirm } from '../sheets/confirms';

export function VoteTool({ vote }: { vote: Vote }) {
  const hasTags = isChosen(usePicked('carTagData'));
  const confirm = useSheet();

  function replaceTags(): void {
    confirm.close();
    dropCars(vote, true);
  }

  return (
    <>
      <ToolbarButton text="차량비교" onPress={() => (hasTags ? confirm.open() : vote.show(true))} />
      <CenterModal {...confirm.frame}>
        <CarComparisonSwitchConfirm handleLeftPress={confirm.close} handleRightPress={replaceTags} />
      </CenterModal>
    </>
  );
}
