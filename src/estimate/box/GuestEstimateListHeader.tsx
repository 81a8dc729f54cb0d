/*
 * Draws the header of a guest's estimate box, whose left button leaves through `useGoBackOrHome`.
 */
import { useGoBackOrHome } from '@/integrations/pages/useGoBackOrHome';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

export function GuestEstimateListHeader() {
  const leavePage = useGoBackOrHome();
  return (
    <ScreenHeader title="비회원 견적함" isBorderBottom handleLeftClick={() => leavePage('mypage_estimate')} />
  );
}
