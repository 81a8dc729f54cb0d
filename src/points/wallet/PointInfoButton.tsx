/*
 * Draws a pressable picture and, next to it, the notice sheet that a press opens. The two are
 * joined only by a ref: the sheet attaches its handle to it, and this component keeps no open
 * state of its own.
 */
import { useRef } from 'react';

import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import type { BottomSheetHandle } from '@/ui/modals/BottomSheet';
import { CachedImage } from '@/ui/pictures/images';

import { getPictureSource } from '../pictureSource';
import { PointNoticeSheet } from './PointNoticeImage';

/** A round "i" button. It opens a sheet that explains how points are earned and spent. */
export function PointInfoButton({ size, onOpen }: { size: number; onOpen?: () => void }) {
  const sheet = useRef<BottomSheetHandle>(null);
  return (
    <>
      <EventButton
        aria-label="카브린 포인트 안내"
        hitSlop={hitSlop10}
        onPress={() => {
          // While no handle is attached, nothing opens, but `onOpen` still runs.
          sheet.current?.open();
          onOpen?.();
        }}
      >
        <CachedImage source={getPictureSource('point/Info.png')} style={{ width: size, height: size }} />
      </EventButton>
      <PointNoticeSheet ref={sheet} />
    </>
  );
}
