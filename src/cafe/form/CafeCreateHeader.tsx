import { useState } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { useAppSelector } from '@/core/state/store';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { useGoBack } from '@/ui/headers/useGoBack';
import { CenterModal } from '@/ui/modals/CenterModal';

import { CafeDiscardConfirm } from '../CafeDiscardConfirm';

export function CafeCreateHeader({ title }: { title: string }) {
  const goBack = useGoBack();
  const hasInput = useAppSelector(
    ({ forum: { createForm } }) =>
      !!(createForm.title || createForm.description || createForm.uploadedImageId),
  );
  const [isAsking, setIsAsking] = useState(false);

  function back(): void {
    logAction('cafe_create_back_click', '카페 만들기 뒤로가기');
    if (!hasInput) return goBack();
    logAction('view_cafe_create_back_popup', '카페 만들기 취소 팝업');
    setIsAsking(true);
  }

  function stay(): void {
    setIsAsking(false);
    logAction('cafe_create_back_popup_cancel_click', '카페 만들기 뒤로가기 취소');
  }

  function discard(): void {
    setIsAsking(false);
    goBack();
    logAction('cafe_create_back_popup_confirm_click', '카페 만들기 뒤로가기 확인');
  }

  return (
    <>
      <ScreenHeader title={title} handleLeftClick={back} />
      <CenterModal isShow={isAsking} handleClose={() => setIsAsking(false)}>
        <CafeDiscardConfirm handleLeftPress={stay} handleRightPress={discard} />
      </CenterModal>
    </>
  );
}
