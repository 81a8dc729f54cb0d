import { useState } from 'react';

import { useLeaveGuard } from '@/core/navigation/leaveGuard';
import { SCREEN_HEADER_HEIGHT } from '@/ui/headers/HeaderStyles';

import { CenterModal } from './CenterModal';
import { Confirm, type ConfirmHandlers } from './ModalBlocks';
import { useLoadingOverlay } from '../overlays/screenLoading';

/** Asked before any form is left that keeps no draft. */
const CafeDiscardConfirm = (handlers: ConfirmHandlers) => (
  <Confirm {...handlers} question="입력하신 내용이 삭제됩니다." rightText="확인" />
);

type Listeners = { onAsk?: () => void; onStay?: () => void; onDiscard?: () => void };

/** The question, to be rendered on the screen that it is about, and the function that asks it. */
export function useDiscardConfirm({ onAsk, onStay, onDiscard }: Listeners = {}) {
  const [question, setQuestion] = useState<{ leave: () => void }>();
  const close = () => setQuestion(undefined);

  function ask(leave: () => void): void {
    setQuestion({ leave });
    onAsk?.();
  }

  function stay(): void {
    close();
    onStay?.();
  }

  function discard(): void {
    close();
    question?.leave();
    onDiscard?.();
  }

  const dialog = (
    <CenterModal isShow={!!question} handleClose={close}>
      <CafeDiscardConfirm handleLeftPress={stay} handleRightPress={discard} />
    </CenterModal>
  );
  return { ask, confirm: dialog };
}

type Props = Listeners & {
  /** Whether the form holds anything that its user would miss. */
  hasUnsavedInput: () => boolean;
  isSending?: boolean;
};

/** Stands in a form that keeps no draft, and asks before it is left. */
export function DiscardGuard({ hasUnsavedInput: isBegun, isSending = false, ...listeners }: Props) {
  const { ask, confirm } = useDiscardConfirm(listeners);
  // The way back in its header stays open.
  useLoadingOverlay(isSending, SCREEN_HEADER_HEIGHT);
  useLeaveGuard({
    isWriting: isBegun,
    isSending,
    ask: (leave) => {
      if (!isBegun()) return false;
      ask(leave);
      return true;
    },
  });
  return confirm;
}
