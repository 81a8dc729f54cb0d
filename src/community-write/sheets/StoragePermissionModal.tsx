/*
 * Shows the storage permission popup in a centred modal, and renders nothing on the web; the
 * popup's left button and the modal share one close handler.
 */
import { isWeb } from '@/core/config/platformFlags';
import { StoragePermissionPopup } from '@/posts/inputs/StoragePermissionPopup';
import { CenterModal } from '@/ui/modals/CenterModal';

export function StoragePermissionModal({
  isShow,
  handleClose,
}: {
  isShow: boolean;
  handleClose: () => void;
}) {
  if (isWeb) return null;
  return (
    <CenterModal isShow={isShow} handleClose={handleClose}>
      <StoragePermissionPopup handleLeftPress={handleClose} />
    </CenterModal>
  );
}
