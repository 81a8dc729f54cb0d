import { useLeavePage } from '@/integrations/pages/useLeavePage';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

export function GuestEstimateListHeader() {
  const leavePage = useLeavePage();
  return (
    <ScreenHeader title="비회원 견적함" isBorderBottom handleLeftClick={() => leavePage('mypage_estimate')} />
  );
}
