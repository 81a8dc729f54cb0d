import { Confirm, type ConfirmHandlers } from './ModalBlocks';

/** Asked before any form is left that keeps no draft. */
export const CafeDiscardConfirm = (handlers: ConfirmHandlers) => (
  <Confirm {...handlers} question="입력하신 내용이 삭제됩니다." rightText="확인" />
);
