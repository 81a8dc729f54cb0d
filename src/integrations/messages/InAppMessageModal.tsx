import { useImperativeHandle, useState } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { openLink } from '@/integrations/links/openLink';
import { OverlayLayer } from '@/ui/overlays/OverlayLayer';

import type { InAppMessage, InAppMessageButton } from './inAppMessageApi';
import { InAppMessageSheet } from './InAppMessageSheet';
import { useIsFirstInPopupQueue } from './useIsFirstInPopupQueue';

type ShownInAppMessage = {
  data: InAppMessage;
  /** Runs when the user closes or answers the message, but not when the back key takes it away. */
  closeFn: () => void;
};
type InAppMessageHandle = { show: (message: ShownInAppMessage) => void; close: () => void };

let view: InAppMessageHandle | null = null;

/** The one sheet for promotional messages. Calls before it is mounted do nothing. */
export const InAppMessageModal = {
  show: (message: ShownInAppMessage): void => view?.show(message),
  update: (message: ShownInAppMessage): void => view?.show(message),
  close: (): void => view?.close(),
  setRef: (mounted: InAppMessageHandle | null = null): void => {
    view = mounted;
  },
};

export function InAppMessageModalView() {
  const [shown, setShown] = useState<ShownInAppMessage | null>(null);
  const close = () => setShown(null);
  useImperativeHandle(InAppMessageModal.setRef, () => ({ show: setShown, close }));
  const isVisible = useIsFirstInPopupQueue(shown !== null);

  if (!shown || !isVisible) return null;
  const { data, closeFn } = shown;

  function dismiss(): void {
    close();
    closeFn();
    sendLogEvent({ airbridge: 'inapp_click' }, { airbridge: { button: '닫기' } });
  }

  function answer({ link }: InAppMessageButton, button: string): void {
    close();
    closeFn();
    sendLogEvent(
      { airbridge: 'inapp_click', braze: 'inapp_click' },
      { airbridge: { from: data.key, id: data.id, button }, braze: { buttonId: button } },
    );
    openLink(link);
  }

  return (
    <OverlayLayer layer="inAppMessage" isModal onEscape={dismiss} onGoBack={close}>
      <InAppMessageSheet message={data} onAnswer={answer} onDismiss={dismiss} />
    </OverlayLayer>
  );
}
