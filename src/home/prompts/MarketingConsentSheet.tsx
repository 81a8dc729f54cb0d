import { useImperativeHandle, useState, type Ref } from 'react';

import { getFormattedDate } from '@/core/format';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import type { BottomSheetHandle } from '@/ui/modals/BottomSheet';
import { Toast } from '@/ui/overlays/Toast';
import { lazyScreen } from '@/ui/screens/lazyScreen';

import { writeStoredValue } from './promptStorage';

const DECLINED_ON_KEY = 'marketingRejectDate';

const MarketingOffer = lazyScreen(() => import('./MarketingOffer'));

/**
 * A sheet that asks if the user agrees to marketing notifications. It opens with the `open` method of its ref. The
 * answer is not sent to a server. After a refusal, the device stores the date.
 */
export function MarketingConsentSheet({ ref }: { ref?: Ref<BottomSheetHandle> }) {
  const [visible, setVisible] = useState(false);
  const close = () => setVisible(false);
  useImperativeHandle(ref, () => ({ open: () => setVisible(true), close }));

  function declineMarketing(): void {
    const today = getFormattedDate(new Date());
    Toast.show(`알겠습니다. 필요하실 때 알려드릴게요!\n(카브린 마케팅 정보 수신 거절 ${today})`, 'check');
    writeStoredValue(DECLINED_ON_KEY, today);
    close();
  }

  function acceptMarketing(): void {
    const today = getFormattedDate(new Date());
    Toast.show(`오늘부터 놓치지 않고 소식을 알려드릴게요\n(카브린 마케팅 정보 수신 동의 ${today})`, 'check');
    writeStoredValue(DECLINED_ON_KEY, null);
    close();
  }

  return (
    <BottomPopup
      isHeightAuto
      isShow={visible}
      duration={800}
      // A tap outside the sheet, or the back key, counts as a refusal. The close button in the sheet doesn't.
      handleClose={declineMarketing}
      accessibilityLabel="마케팅 알림 설정"
    >
      <MarketingOffer onClose={close} onDecline={declineMarketing} onConsent={acceptMarketing} />
    </BottomPopup>
  );
}
