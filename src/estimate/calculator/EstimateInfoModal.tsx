import { Colors } from '@/core/theme';
import { CenterModal } from '@/ui/modals/CenterModal';
import { ModalBody, ModalTitle, OneButtonBar } from '@/ui/modals/ModalBlocks';
import { Typography } from '@/ui/text/Typography';

type Props = { title: string; content: string; isVisible: boolean; handleClose: () => void };

/** A dialog that explains an option of the car or a condition of the purchase. */
export const EstimateInfoModal = ({ title, content, isVisible, handleClose }: Props) => (
  <CenterModal isShow={isVisible} handleClose={handleClose}>
    <ModalTitle title={title} />
    <ModalBody>
      <Typography.P12 color={Colors.base.grey800}>{content}</Typography.P12>
    </ModalBody>
    <OneButtonBar text="확인" handlePress={handleClose} />
  </CenterModal>
);
