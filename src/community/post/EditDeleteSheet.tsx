import { ActionSheet } from '@/ui/modals/ActionSheet';
import { CenterModal } from '@/ui/modals/CenterModal';
import { DeleteConfirm } from '@/ui/modals/ModalBlocks';

import { RestoredReviewNotice } from './postDialogs';
import { useDialogAfterSheet } from './useDialogAfterSheet';

export const EDIT_LIST = ['수정하기', '삭제하기'] as const;

type Props = {
  isShow: boolean;
  /**
   * What the row "수정하기" (edit) does:
   * - `allowed` calls `onEdit`.
   * - `restored` opens a dialog which says that this old review can't be edited.
   * - `none` hides the row.
   */
  editMode?: 'allowed' | 'restored' | 'none';
  handleClose: () => void;
  onEdit: () => void;
  onDelete: () => void;
};

/** The menu of the user's own post or comment, and the dialogs that its rows open. */
export function EditDeleteSheet({ isShow, editMode = 'allowed', handleClose, onEdit, onDelete }: Props) {
  const { shownDialog, closeSheetAndOpen, openChosenDialog, closeDialog } = useDialogAfterSheet<
    'delete' | 'restored'
  >(handleClose);

  function closeAndEdit(): void {
    handleClose();
    onEdit();
  }

  function confirmDelete(): void {
    onDelete();
    closeDialog();
  }

  const [editLabel, deleteLabel] = EDIT_LIST;
  const editRow = {
    label: editLabel,
    onPress: editMode === 'restored' ? () => closeSheetAndOpen('restored') : closeAndEdit,
  };
  const deleteRow = { label: deleteLabel, onPress: () => closeSheetAndOpen('delete') };
  return (
    <>
      <ActionSheet
        isShow={isShow}
        itemList={editMode === 'none' ? [deleteRow] : [editRow, deleteRow]}
        handleClose={handleClose}
        handleNextModalShow={openChosenDialog}
      />
      <CenterModal isShow={shownDialog === 'delete'} handleClose={closeDialog}>
        <DeleteConfirm handleLeftPress={closeDialog} handleRightPress={confirmDelete} />
      </CenterModal>
      <CenterModal isShow={shownDialog === 'restored'} handleClose={closeDialog}>
        <RestoredReviewNotice handleClose={closeDialog} />
      </CenterModal>
    </>
  );
}
