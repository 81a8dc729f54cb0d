/*
 * Shows the sheets of a purchase in each of their states: asking, buying, failed and done.
 * `OpenSheet` opens its sheet as soon as it is mounted, so an exhibit needs no button.
 */
import { useEffect, useRef, type ComponentProps } from 'react';

import PointConfirmDoneScreen from '@/points/store/PointConfirmDoneScreen';
import { PurchaseConfirmContent } from '@/points/store/PurchaseConfirmContent';
import { BottomSheet, type BottomSheetHandle } from '@/ui/modals/BottomSheet';
import { UNKNOWN_OUTCOME_TEXT } from '@/ui/overlays/showFailure';

import type { Exhibit } from './exhibit';

const COFFEE = { productName: '따뜻한 아메리카노 1잔 교환권', thumbnailImage: 'art/coffee.png' };

/**
 * Passes its props on to the sheet, but keeps the ref for itself, because opening goes through the
 * handle.
 */
function OpenSheet(props: ComponentProps<typeof BottomSheet>) {
  const sheet = useRef<BottomSheetHandle>(null);
  // Effects run after the ref has been set, so the handle exists here. The empty list makes it
  // open once only.
  useEffect(() => sheet.current?.open(), []);
  return <BottomSheet {...props} ref={sheet} />;
}

/**
 * Without `state`, this is the plain question. `isBuying` and `failure` go straight to the
 * content, while the sheet around it stays the same.
 */
const PurchaseConfirmation = (state: { isBuying?: boolean; failure?: string }) => (
  <OpenSheet
    title="상품 구매"
    contents={() => <PurchaseConfirmContent {...COFFEE} {...state} productPrice={1500} />}
    leftButtonText="아니요"
    rightButtonText="예, 구매할게요"
  />
);

/** The sheets that appear when the user buys something with points. That is only possible on phones. */
export const points: Exhibit[] = [
  { name: 'purchase-confirm', render: () => <PurchaseConfirmation /> },
  { name: 'purchase-running', render: () => <PurchaseConfirmation isBuying /> },
  {
    name: 'purchase-failed',
    render: () => <PurchaseConfirmation failure={UNKNOWN_OUTCOME_TEXT} />,
  },
  {
    name: 'purchase-done',
    render: () => (
      <OpenSheet
        title="상품 구매 완료"
        contents={() => <PointConfirmDoneScreen {...COFFEE} />}
        rightButtonText="확인"
      />
    ),
  },
];
