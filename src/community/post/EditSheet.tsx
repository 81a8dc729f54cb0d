/*
 * Shows a bottom menu for the viewer's own post or comment and the dialogs that its rows lead to.
 * Editing runs at once, while deleting and the notice about a restored review pass through
 * `useFollowUp`: a row stores its choice with `choose`, the sheet receives `showChosen` as its
 * next-modal callback, and `shown` then decides which `CenterModal` is visible.
 */
import { ActionSheet } from '@/ui/modals/ActionSheet';
import { CenterModal } from '@/ui/modals/CenterModal';
import { DeleteConfirm } from '@/ui/modals/ModalBlocks';

import { RestoredReviewNotice } from './postDialogs';
import { useFollowUp } from './useDialogAfterSheet';

/**
 * The order matters: `rows` reads the labels by index, and `slice(1)` relies on editing being
 * first, so that `editing` set to 'none' leaves only the delete row.
 */
export const EDIT_LIST = ['수정하기', '삭제하기'] as const;

type Props = {
  isShow: boolean;
  /** What the first row does: edit, tell why a restored review can't be edited, or stay away. */
  editing?: 'allowed' | 'restored' | 'none';
  handleClose: () => void;
  onEdit: () => void;
  onDelete: () => void;
};

/** The menu of the viewer's own post or comment, with its confirmations. */
export function EditSheet({ isShow, editing = 'allowed', handleClose, onEdit, onDelete }: Props) {
  const { shown, choose, showChosen, close } = useFollowUp<'delete' | 'restored'>(handleClose);

  function edit(): void {
    handleClose();
    onEdit();
  }

  function confirmDelete(): void {
    onDelete();
    close();
  }

  const rows = [
    { label: EDIT_LIST[0], onPress: editing === 'restored' ? () => choose('restored') : edit },
    { label: EDIT_LIST[1], onPress: () => choose('delete') },
  ];
  return (
    <>
      <ActionSheet
        isShow={isShow}
        itemList={editing === 'none' ? rows.slice(1) : rows}
        handleClose={handleClose}
        handleNextModalShow={showChosen}
      />
      <CenterModal isShow={shown === 'delete'} handleClose={close}>
        <DeleteConfirm handleLeftPress={close} handleRightPress={confirmDelete} />
      </CenterModal>
      <CenterModal isShow={shown === 'restored'} handleClose={close}>
        <RestoredReviewNotice handleClose={close} />
      </CenterModal>
    </>
  );
}
