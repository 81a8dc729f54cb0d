import { useState } from 'react';

import { useLeaveGuard } from '@/core/navigation/leaveGuard';
import { SCREEN_HEADER_HEIGHT } from '@/ui/headers/HeaderStyles';

import { CenterModal } from './CenterModal';
import { ConfirmDialogContent, type ConfirmHandlers } from './ModalBlocks';
import { useLoadingOverlay } from '../overlays/useLoadingOverlay';

/** Despite its name, this question is for every form that saves no draft, and not only for the form of a cafe. */
const CafeDiscardConfirm = (handlers: ConfirmHandlers) => (
  <ConfirmDialogContent {...handlers} question="입력하신 내용이 삭제됩니다." rightText="확인" />
);

/** Called when the dialog has opened, and after each of its two answers. */
type Listeners = { onAsk?: () => void; onStay?: () => void; onDiscard?: () => void };

/**
 * Returns a dialog that asks if the user's input may be discarded, and the function `ask`, which opens this dialog.
 * Render the dialog on the screen of the form.
 */
export function useDiscardConfirm({ onAsk, onStay, onDiscard }: Listeners = {}) {
  /** Undefined while the dialog is closed. */
  const [openQuestion, setOpenQuestion] = useState<{ leave: () => void }>();
  const close = () => setOpenQuestion(undefined);

  /** Opens the dialog. If the user discards the input, `leave` runs, which closes the form. */
  function ask(leave: () => void): void {
    setOpenQuestion({ leave });
    onAsk?.();
  }

  function stay(): void {
    close();
    onStay?.();
  }

  function discard(): void {
    close();
    openQuestion?.leave();
    onDiscard?.();
  }

  const dialog = (
    <CenterModal isShow={!!openQuestion} handleClose={close}>
      <CafeDiscardConfirm handleLeftPress={stay} handleRightPress={discard} />
    </CenterModal>
  );
  return { ask, dialog };
}

type Props = Listeners & {
  /** True if the user would lose something by leaving the form. */
  hasUnsavedInput: () => boolean;
  /** True while the form's request is running. */
  isSending?: boolean;
};

/**
 * Render this in a form that saves no draft. If the user leaves the form with unsaved input, a dialog asks first. While
 * the form is being sent, the loading overlay covers it.
 */
export function DiscardGuard({ hasUnsavedInput, isSending = false, ...listeners }: Props) {
  const { ask, dialog } = useDiscardConfirm(listeners);
  // The overlay leaves the header free, so that the user can go back while the request is running.
  useLoadingOverlay(isSending, SCREEN_HEADER_HEIGHT);
  useLeaveGuard({
    hasUnsavedInput,
    isSending,
    // Returns true if the user is asked. Otherwise the form closes at once.
    ask: (leave) => {
      if (!hasUnsavedInput()) return false;
      ask(leave);
      return true;
    },
  });
  return dialog;
}
