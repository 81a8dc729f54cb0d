import { useEffect, useEffectEvent, useRef, useState, type ComponentProps, type RefObject } from 'react';

import { isWeb } from '@/core/config/platformFlags';
import { createReplaceAddressScript } from '@/core/web/pageScripts';
import type { HostedPageHandle } from '@/platform/hostedPage';
import { useAnswerTimeout } from '@/platform/useAnswerTimeout';
import { SCREEN_HEADER_HEIGHT } from '@/ui/headers/HeaderStyles';
import { useLoadingOverlay } from '@/ui/overlays/screenLoading';

import { HostedPageLayout } from './HostedPageLayout';

type Props = ComponentProps<typeof HostedPageLayout> & { ref: RefObject<HostedPageHandle | null> };

const pathOf = (address: string) => address.split('?')[0];

/** Takes an open page to its new address, in the same web view. */
function MovingPage({ ref, url, onLoadEnd, onError, ...page }: Props) {
  const [opened, setOpened] = useState({ url, number: 0 });
  const [isMoving, setMoving] = useState(false);
  const requested = useRef(url);
  const shown = useRef('');
  useLoadingOverlay(isMoving, page.hasOwnHeader ? 0 : SCREEN_HEADER_HEIGHT);

  function openAnew(): void {
    shown.current = '';
    setMoving(false);
    setOpened({ url, number: opened.number + 1 });
  }
  // On a host that keeps silent the former page is better than none.
  const noteAnswer = useAnswerTimeout({ url, onSilence: () => setMoving(false) });

  const follow = useEffectEvent(() => {
    if (requested.current === url) return;
    const isShown = pathOf(shown.current) === pathOf(requested.current);
    requested.current = url;
    // It may still be on its way. Or a link has led on, and the way back from there would end in the former session.
    // After a failure Android still reports the end of the load, and there is no page.
    if (!isShown || !ref.current) return openAnew();
    ref.current.runScript(createReplaceAddressScript(url));
    setMoving(true);
  });
  useEffect(() => follow(), [url]);

  return (
    <HostedPageLayout
      {...page}
      key={opened.number}
      ref={ref}
      url={opened.url}
      onLoadEnd={(address) => {
        shown.current = address;
        noteAnswer();
        setMoving(false);
        onLoadEnd?.(address);
      }}
      onError={() => {
        shown.current = '';
        // The error page offers the address that the web view has begun with.
        if (opened.url !== url) openAnew();
        onError?.();
      }}
    />
  );
}

/**
 * A page that is another one for members, under an address of its own. It begins anew after a login, and may have stored
 * what its guest has chosen, and where he stood. On phones a new web view would know nothing of that.
 */
export const SessionPage = isWeb ? HostedPageLayout : MovingPage;
