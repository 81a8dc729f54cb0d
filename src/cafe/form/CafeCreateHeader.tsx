import { useRoute } from '@react-navigation/native';

import { logAction } from '@/core/analytics/logAction';
import { CAFE_CREATE } from '@/core/navigation/routeNames';
import { holdsPlace } from '@/core/navigation/storePlaces';
import { getStore } from '@/core/state/store';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { useGoBack } from '@/ui/headers/useGoBack';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';

/** What stands in the store may be the text of a form above this one. */
function isBegun(formKey: string): boolean {
  const { title, description, imagePath } = getStore().getState().forum.createForm;
  return holdsPlace(CAFE_CREATE, formKey) && !!(title || description || imagePath);
}

type Props = { title: string; isSending: boolean; onDiscard?: () => void };

export function CafeCreateHeader({ title, isSending, onDiscard }: Props) {
  const goBack = useGoBack();
  const { key } = useRoute();

  function back(): void {
    logAction('cafe_create_back_click', '카페 만들기 뒤로가기');
    goBack();
  }

  return (
    <>
      <ScreenHeader title={title} handleLeftClick={back} />
      <DiscardGuard
        hasUnsavedInput={() => isBegun(key)}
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
