import { useImperativeHandle, useState } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { openLink } from '@/integrations/links/openLink';
import { OverlayLayer } from '@/ui/overlays/OverlayLayer';

import type { InAppMessage, InAppMessageButton } from './inAppMessageApi';
import { InAppMessageSheet } from './InAppMessageSheet';
import { useIsFirstInPopupQueue } from './useIsFirstInPopupQueue';

type ShownInAppMessage = {
  data: InAppMessage;
  /** Called when the user closes the message or taps one of its buttons, but not after Android's back key. */
  closeFn: () => void;
};
type InAppMessageHandle = { show: (message: ShownInAppMessage) => void; close: () => void };

/** Null until `InAppMessageModalView` is mounted. */
let view: InAppMessageHandle | null = null;

/** Shows a promotional message at the bottom of the screen. There is only one at a time. */
export const InAppMessageModal = {
  show: (message: ShownInAppMessage): void => view?.show(message),
  update: (message: ShownInAppMessage): void => view?.show(message),
  close: (): void => view?.close(),
  setRef: (mounted: InAppMessageHandle | null = null): void => {
    view = mounted;
  },
};

/** Renders the message of the last `InAppMessageModal.show`. The message waits while another popup is open. */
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

  /** Called after a tap on a button of the message. `button` is its name in analytics. */
  function closeAndOpenLink({ link }: InAppMessageButton, buttonName: string): void {
    close();
    closeFn();
    sendLogEvent(
      { airbridge: 'inapp_click', braze: 'inapp_click' },
      { airbridge: { from: data.key, id: data.id, button: buttonName }, braze: { buttonId: buttonName } },
    );
    openLink(link);
  }

  return (
    <OverlayLayer layer="inAppMessage" isModal onEscape={dismiss} onGoBack={close}>
      <InAppMessageSheet message={data} onButtonPress={closeAndOpenLink} onDismiss={dismiss} />
    </OverlayLayer>
  );
}
