import { useState } from 'react';

import { useLeaveGuard } from '@/core/navigation/leaveGuard';
import { SCREEN_HEADER_HEIGHT } from '@/ui/headers/HeaderStyles';

import { CenterModal } from './CenterModal';
import { ConfirmDialogContent, type ConfirmHandlers } from './ModalBlocks';
import { useLoadingOverlay } from '../overlays/useLoadingOverlay';

/** All forms that save no draft ask this question, not only those of cafes. */
const CafeDiscardConfirm = (handlers: ConfirmHandlers) => (
  <ConfirmDialogContent {...handlers} question="입력하신 내용이 삭제됩니다." rightText="확인" />
);

/** `onAsk` is called when the dialog opens, `onStay` or `onDiscard` when the user has answered. */
type Listeners = { onAsk?: () => void; onStay?: () => void; onDiscard?: () => void };

/** Returns a dialog that asks if the user's input may be discarded, and the function `ask`, which opens the dialog. */
export function useDiscardConfirm({ onAsk, onStay, onDiscard }: Listeners = {}) {
  /** Undefined while the dialog is closed. `leave` closes the form. */
  const [openQuestion, setOpenQuestion] = useState<{ leave: () => void }>();
  const closeDialog = () => setOpenQuestion(undefined);

  function openDialog(leave: () => void): void {
    setOpenQuestion({ leave });
    onAsk?.();
  }

  function stayInForm(): void {
    closeDialog();
    onStay?.();
  }

  function discardInput(): void {
    closeDialog();
    openQuestion?.leave();
    onDiscard?.();
  }

  const dialog = (
    <CenterModal isShow={!!openQuestion} handleClose={closeDialog}>
      <CafeDiscardConfirm handleLeftPress={stayInForm} handleRightPress={discardInput} />
    </CenterModal>
  );
  return { ask: openDialog, dialog };
}

type Props = Listeners & {
  /** True if the user would lose something by leaving the form. */
  hasUnsavedInput: () => boolean;
  /** True while the form's request is running. */
  isSending?: boolean;
};

/** Render this in a form that saves no draft. If the user leaves the form with unsaved input, a dialog asks first. */
export function DiscardGuard({ hasUnsavedInput, isSending = false, ...listeners }: Props) {
  const { ask: openDialog, dialog } = useDiscardConfirm(listeners);
  // While the form is being sent, the loading overlay covers it, but not the header. So the user can still go back.
  useLoadingOverlay(isSending, SCREEN_HEADER_HEIGHT);
  useLeaveGuard({
    hasUnsavedInput,
    isSending,
    ask: (leave) => {
      if (!hasUnsavedInput()) return false; // The form closes at once.
      openDialog(leave);
      return true; // The form stays open until the user decides.
    },
  });
  return dialog;
}
