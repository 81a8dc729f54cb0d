import { useEffect, useEffectEvent, useRef, useState, type ComponentProps, type RefObject } from 'react';
import { StyleSheet, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { moveScript } from '@/core/web/pageScripts';
import { isServicePage } from '@/core/web/webAddress';
import type { HostedPageHandle } from '@/platform/hostedPage';
import { useAnswerTimeout } from '@/platform/useAnswerTimeout';
import { LoadingDim } from '@/ui/overlays/LoadingDim';

import { ScreenPage } from './ScreenPage';

type Props = ComponentProps<typeof ScreenPage> & { ref: RefObject<HostedPageHandle | null> };

/** Takes an open page to its new address, in the same web view. */
function MovingPage({ ref, url, onLoadEnd, onError, children, ...page }: Props) {
  const [openedAt, setOpenedAt] = useState(url);
  const [isMoving, setMoving] = useState(false);
  const requested = useRef(url);
  const shown = useRef('');

  function openAnew(): void {
    shown.current = '';
    setMoving(false);
    setOpenedAt(url);
  }
  // On a host that keeps silent the former page is better than none.
  const noteAnswer = useAnswerTimeout({ url, onSilence: () => setMoving(false) });

  const follow = useEffectEvent(() => {
    if (requested.current === url) return;
    requested.current = url;
    // A page that is still on its way can't be asked, and one of others is not told.
    if (!isServicePage(shown.current)) return openAnew();
    ref.current?.runScript(moveScript(url));
    setMoving(true);
  });
  useEffect(() => follow(), [url]);

  return (
    <ScreenPage
      {...page}
      ref={ref}
      url={openedAt}
      onLoadEnd={(address) => {
        shown.current = address;
        noteAnswer();
        setMoving(false);
        onLoadEnd?.(address);
      }}
      onError={() => {
        openAnew();
        onError?.();
      }}
    >
      {children}
      {isMoving && (
        <View style={StyleSheet.absoluteFill}>
          <LoadingDim />
        </View>
      )}
    </ScreenPage>
  );
}

/**
 * A page that learns from its address alone who is signed in. It begins anew when that changes, and may have stored for
 * this visit what its guest has chosen, and where he stood. On phones a new web view would know nothing of that.
 */
export const SessionPage = isWeb ? ScreenPage : MovingPage;
