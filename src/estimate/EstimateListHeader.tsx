import { getHost } from '@/core/environment';
import { navigate } from '@/core/navigation';
import { isWeb } from '@/core/platformFlags';
import { WEB } from '@/core/routeNames';
import { useRouteParams } from '@/core/useRouteParams';
import { ScreenHeader } from '@/ui/ScreenHeader';

import { GuestEstimateListHeader } from './GuestEstimateListHeader';

const CUSTOMER_SERVICE = '고객센터';

const openCustomerService = () =>
  navigate(WEB, { title: CUSTOMER_SERVICE, url: `${getHost()}/customer-service`, from: 'mypage_estimate' });

export function EstimateListHeader() {
  // A link brings the flag as a text.
  const { isGuest } = useRouteParams<{ isGuest: boolean | string }>();
  if (String(isGuest) === 'true') return <GuestEstimateListHeader />;
  return (
    <ScreenHeader
      title="견적함"
      isBorderBottom
      rightButtonText={isWeb ? '' : CUSTOMER_SERVICE}
      handleRightClick={openCustomerService}
    />
  );
}
