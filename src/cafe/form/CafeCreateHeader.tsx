import { logAction } from '@/core/analytics/logAction';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { useGoBack } from '@/ui/headers/useGoBack';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';

type Props = { title: string; hasUnsavedInput: boolean; isSending: boolean; onDiscard?: () => void };

/** The header of the form for a cafe. If the user leaves with unsaved input, a dialog asks first. */
export function CafeCreateHeader({ title, hasUnsavedInput, isSending, onDiscard }: Props) {
  const goBack = useGoBack();

  function handleBackPress(): void {
    logAction('cafe_create_back_click', '카페 만들기 뒤로가기');
    goBack();
  }

  return (
    <>
      <ScreenHeader title={title} handleLeftClick={handleBackPress} />
      <DiscardGuard
        hasUnsavedInput={() => hasUnsavedInput}
        isSending={isSending}
        onAsk={() => logAction('view_cafe_create_back_popup', '카페 만들기 취소 팝업')}
        onStay={() => logAction('cafe_create_back_popup_cancel_click', '카페 만들기 뒤로가기 취소')}
        onDiscard={() => {
          onDiscard?.();
          logAction('cafe_create_back_popup_confirm_click', '카페 만들기 뒤로가기 확인');
        }}
      />
    </>
  );
}
