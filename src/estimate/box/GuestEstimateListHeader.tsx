import { handleCleanUpAction } from '@/core/session/authSlice';
import { useAppDispatch } from '@/core/state/store';
import { useLeavePage } from '@/integrations/pages/useLeavePage';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

export function GuestEstimateListHeader() {
  const leavePage = useLeavePage();
  const dispatch = useAppDispatch();

  function leave(): void {
    dispatch(handleCleanUpAction());
    leavePage('mypage_estimate');
  }

  return <ScreenHeader title="비회원 견적함" isBorderBottom handleLeftClick={leave} />;
}
