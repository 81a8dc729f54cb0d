import { Confirm, type ConfirmHandlers } from '@/ui/modals/ModalBlocks';

export const CafeDiscardConfirm = (handlers: ConfirmHandlers) => (
  <Confirm {...handlers} question="입력하신 내용이 삭제됩니다." rightText="확인" />
);
